#include "foundation/TouchInputMethod.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"

namespace Ordova {
using Engine::Touch;
using Engine::TouchPhase;
using Engine::Vector2;

TouchInputMethod::TouchInputMethod(Engine::World &world)
    : mInput(world.Get<Engine::Input>()), mWorld(world), mScreen(world.Get<Engine::Screen>()) {}

static const Touch *First(const Engine::Input &input) {
    return input.Touches().empty() ? nullptr : &input.Touches().front();
}

bool TouchInputMethod::GetBackButtonDown() {
    return mInput.Pressed(Engine::Key::Escape);
}

bool TouchInputMethod::GetPrimaryHitInputDown() {
    auto *touch = First(mInput);
    return touch && touch->Phase == TouchPhase::Began;
}
bool TouchInputMethod::GetPrimaryHitInput(TouchPhases excluded) {
    auto *touch = First(mInput);
    return touch && !(excluded >> int(touch->Phase) & 1);
}
bool TouchInputMethod::GetPrimaryHitInputUp() {
    auto *touch = First(mInput);
    return touch && touch->Phase == TouchPhase::Ended;
}
Engine::Vector3 TouchInputMethod::GetPrimaryInputPosition() {
    auto *touch = First(mInput);
    return touch ? Engine::Vector3(touch->Position, 0) : Engine::Vector3(0);
}

// Fingers first spread or close by the threshold without effect, and again whenever they turn back.
double TouchInputMethod::GetZoomAxisValue() {
    auto &touches = mInput.Touches();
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
    auto *touch = First(mInput);
    if (!touch) return SwipeType::None;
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
    auto &touches = mInput.Touches();
    if (touches.empty() && now > mTaps.Until) mTaps = {};
    if (touches.size() != 1) return false;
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
