#include "foundation/ui/Spotlight.h"
#include "engine/ui/Painter.h"

namespace Ordova {

void Spotlight::OnDraw(Engine::Painter &painter) {
    constexpr double far = 2600; // units: more than any screen has
    if (!Lit) return painter.Box({0, 0, Bounds().Width, Bounds().Height}, Colors().Fill);
    painter.Box(Lit->Inset(-far, -far), Engine::Transparent, Engine::Transparent, Radius + far,
                {Colors().Fill, far});
}

} // namespace Ordova
