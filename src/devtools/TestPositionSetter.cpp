#include "devtools/TestPositionSetter.h"
#include "devtools/Hotkeys.h"
#include "engine/core/World.h"
#include <algorithm>

namespace Ordova {

void TestPositionSetter::OnFrame() {
    if (!From || !To || !Hotkeys(World()).Pressed('K')) return;
    const size_t count = std::min(From->Children().size(), To->Children().size());
    for (size_t i = 0; i < count; ++i)
        To->Children()[i]->Transform.SetPosition(From->Children()[i]->Transform.Position());
}

} // namespace Ordova
