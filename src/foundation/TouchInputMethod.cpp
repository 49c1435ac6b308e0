#include "foundation/TouchInputMethod.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "foundation/HoldingHand.h"

namespace Ordova {
using Engine::Touch;
using Engine::TouchPhase;
using Engine::Vector2;

TouchInputMethod::TouchInputMethod(Engine::World &world)
    : mInput(world.Get<Engine::Input>()), mWorld(world), mScreen(world.Get<Engine::Screen>()) {}

std::vector<Touch> TouchInputMethod::Fingers() const {
    std::vector<Touch> found;
    for (const Touch &touch : mInput.Touches())
        if (!IsHolding(touch, mScreen)) found.push_back(touch);
    return found.empty() ? mInput.Touches() : found;
}

bool TouchInputMethod::GetBackButtonDown() {
    return mInput.Pressed(Engine::Key::Escape);
}

bool TouchInputMethod::GetPrimaryHitInputDown() {
    const auto fingers = Fingers();
    return !fingers.empty() && fingers[0].Phase == TouchPhase::Began;
}
bool TouchInputMethod::GetPrimaryHitInput(TouchPhases excluded) {
    const auto fingers = Fingers();
    return !fingers.empty() && !(excluded >> int(fingers[0].Phase) & 1);
}
bool TouchInputMethod::GetPrimaryHitInputUp() {
    const auto fingers = Fingers();
    return !fingers.empty() && fingers[0].Phase == TouchPhase::Ended;
}
Engine::Vector3 TouchInputMethod::GetPrimaryInputPosition() {
    const auto fingers = Fingers();
    return fingers.empty() ? Engine::Vector3(0) : Engine::Vector3(fingers[0].Position, 0);
}

// Fingers first spread or close by the threshold without effect, and again whenever they turn back.
double TouchInputMethod::GetZoomAxisValue() {
    const auto touches = Fingers();
    if (touches.size() != 2) return mInput.Wheel() * WheelZoom;
    const Touch &a = touches[0], &b = touches[1];
    const double distance = glm::distance(a.Position, b.Position);
    const std::pair fingers(a.Finger, b.Finger);
    if (a.Phase == TouchPhase::Began || b.Phase == TouchPhase::Began || fingers != mPinch.Fingers)
        mPinch = {fingers, distance, distance};

    const double change = distance - std::exchange(mPinch.Before, distance);
    const double spread = distance - mPinch.Start, spreadBefore = std::exchange(mPinch.Spread, spread);
    if (spread > 0 ? spread < spreadBefore : spread < 0 && spread > spreadBefore) mPinch.Start = distance;
    if (std::abs(spread) < ZoomThreshold * mScreen.Width()) return 0;
    return change / mScreen.Width() * ZoomSpeed;
}

SwipeType TouchInputMethod::GetSwipeDirection() {
    const auto fingers = Fingers();
    if (fingers.empty()) return SwipeType::None;
    const Touch *touch = &fingers[0];
    if (touch->Phase == TouchPhase::Began) mSwipe = {touch->Finger, touch->Position};
    const auto moved = (touch->Position - mSwipe.Start) / Vector2(mScreen.Width(), mScreen.Height());
    if (touch->Finger != mSwipe.Finger || touch->Phase == TouchPhase::Cancelled ||
        Engine::Length({moved, 0}) <= SwipeDistance)
        return SwipeType::None;
    mSwipe.Finger = -1;
    const auto last = touch->Delta;
    if (std::abs(last.x) > std::abs(last.y)) return last.x > 0 ? SwipeType::Right : SwipeType::Left;
    return last.y > 0 ? SwipeType::Up : SwipeType::Down;
}

bool TouchInputMethod::GetDoubleTap() {
    const double now = mWorld.RealTime();
    const auto touches = Fingers();
    const auto finger = Engine::MouseButton::Left;
    const bool clicks = mInput.Held(finger) || mInput.Released(finger);
    if (now > mTaps.Until || clicks) mTaps = {};
    if (touches.size() != 1 || clicks) return false;
    const Touch &touch = touches.front();
    if (touch.Phase == TouchPhase::Began && mTaps.Until < 0)
        mTaps = {now + DoubleTapSeconds, false, touch.Position};
    if (touch.Phase != TouchPhase::Ended || mTaps.Until < 0) return false;
    if (!mTaps.Once) {
        mTaps.Once = true;
        return false;
    }
    const auto taps = std::exchange(mTaps, {});
    return now < taps.Until &&
           glm::distance(taps.Start, touch.Position) < mScreen.Height() * DoubleTapDistance;
}

} // namespace Ordova
