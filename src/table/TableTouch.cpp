#include "table/TableTouch.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Interface.h"
#include "foundation/CrossPlatformInput.h"

namespace Ordova {
const Engine::Touch *TableTouch(Engine::World &world) {
    const auto *input = world.Try<Engine::Input>();
    if (!input || !CrossPlatformInput::IsGameplayInputEnabled()) return nullptr;
    const auto *interface = world.Try<Engine::Interface>();
    for (const Engine::Touch &touch : input->Touches())
        if (!interface || !interface->Owns(touch.Finger)) return &touch;
    return nullptr;
}
const Engine::Touch *HeldTableTouch(Engine::World &world) {
    const Engine::Touch *touch = TableTouch(world);
    return touch && touch->Phase < Engine::TouchPhase::Ended ? touch : nullptr;
}

void FingerMotion::Follow(Engine::World &world, const Engine::Touch *touch) {
    const double seconds = world.FrameTime();
    if (!touch || touch->Phase == Engine::TouchPhase::Began) mPace = 0, mWay = Engine::Vector2(0);
    if (!touch || seconds <= 0) return;
    const Engine::Vector2 step = touch->Delta / double(world.Get<Engine::Screen>().Width());
    mPace += (length(step) / seconds - mPace) * (1 - std::exp(-seconds / Smoothing));
    mWay = mWay * std::exp(-length(step) / Memory) + step;
}
double FingerMotion::Haste() const {
    return glm::smoothstep(Careful, Quick, mPace);
}
bool FingerMotion::GoesUpright() const {
    return length(mWay) > Memory / 4 && std::abs(mWay.y) > Steepness * std::abs(mWay.x);
}
} // namespace Ordova
