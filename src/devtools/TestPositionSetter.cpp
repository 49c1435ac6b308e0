#include "devtools/TestPositionSetter.h"
#include "devtools/Hotkeys.h"
#include "engine/core/World.h"
#include "table/V2Ball.h"
#include <algorithm>

namespace Ordova {

void TestPositionSetter::OnFrame() {
    if (!From || !To || !Hotkeys(World()).Pressed('K')) return;
    const size_t count = std::min(From->Children().size(), To->Children().size());
    for (size_t i = 0; i < count; ++i) {
        Engine::SceneObject &moved = *To->Children()[i];
        const Engine::Vector3 place = From->Children()[i]->Transform.Position();
        const BallState state =
            place.y < 0 ? BallState::Out : BallState::OnTable; // out of play they lie below
        if (auto *ball = moved.Find<V2Ball>())
            ball->Sync({place, moved.Transform.Rotation(), state});
        else
            moved.Transform.SetPosition(place);
    }
}

} // namespace Ordova
