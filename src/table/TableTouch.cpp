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

void FingerPace::Follow(Engine::World &world, const Engine::Touch *touch) {
    const double seconds = world.FrameTime();
    if (!touch || touch->Phase == Engine::TouchPhase::Began) mPace = 0;
    if (!touch || seconds <= 0) return;
    const double pace = length(touch->Delta) / world.Get<Engine::Screen>().Width() / seconds;
    mPace += (pace - mPace) * (1 - std::exp(-seconds / Smoothing));
}
} // namespace Ordova
