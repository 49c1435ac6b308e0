#include "table/TableTouch.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Interface.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/HoldingHand.h"

namespace Ordova {
static bool IsTap(const Engine::Touch &touch, double now) {
    constexpr double longest = 0.5; // seconds
    return touch.Phase == Engine::TouchPhase::Ended && now - touch.Since < longest;
}
std::vector<const Engine::Touch *> TableTouches(Engine::World &world, double after) {
    const auto *input = world.Try<Engine::Input>();
    if (!input || !CrossPlatformInput::IsGameplayInputEnabled()) return {};
    const auto *interface = world.Try<Engine::Interface>();
    std::vector<const Engine::Touch *> fingers;
    for (const Engine::Touch &touch : input->Touches()) {
        if (touch.Since <= after || (interface && interface->Owns(touch.Finger))) continue;
        if (!IsHolding(touch, world.Get<Engine::Screen>()) || IsTap(touch, world.RealTime()))
            fingers.push_back(&touch);
    }
    return fingers;
}
const Engine::Touch *TableTouch(Engine::World &world, double after) {
    const auto touches = TableTouches(world, after);
    return touches.empty() ? nullptr : touches.front();
}
const Engine::Touch *HeldTableTouch(Engine::World &world) {
    const Engine::Touch *touch = TableTouch(world);
    return touch && touch->Phase < Engine::TouchPhase::Ended ? touch : nullptr;
}

void FingerMotion::Follow(Engine::World &world, const Engine::Touch *touch) {
    mPaceBefore = PaceAfter(1);
    if (!touch || touch->Phase == Engine::TouchPhase::Began) mPaceBefore = 0, mWay = Engine::Vector2(0);
    mSpeed = 0;
    mSeconds = world.FrameTime();
    if (!touch || mSeconds <= 0) return;
    const Engine::Vector2 step = touch->Delta / double(world.Get<Engine::Screen>().Width());
    const double way = length(step), kept = std::exp(-way / Memory);
    mSpeed = way / mSeconds;
    if (way > 0) mWay = mWay * kept + step * (Memory * (1 - kept) / way);
}
double FingerMotion::PaceAfter(double share) const {
    return mSpeed + (mPaceBefore - mSpeed) * std::exp(-share * mSeconds / Smoothing);
}
double FingerMotion::Haste(double share) const {
    return glm::smoothstep(Careful, Quick, PaceAfter(share));
}
bool FingerMotion::GoesUpright() const {
    return length(mWay) > Memory / 4 && std::abs(mWay.y) > Steepness * std::abs(mWay.x);
}
} // namespace Ordova
