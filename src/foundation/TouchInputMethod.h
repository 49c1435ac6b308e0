#pragma once
#include "engine/input/Input.h"
#include "foundation/InputMethod.h"
#include <utility>

namespace Engine {
class Screen;
class World;
} // namespace Engine
namespace Ordova {

// Reads fingers: the first one presses and aims, two zoom, a flick is a swipe, two quick taps are a double
// tap, but not two clicks of a mouse. A hand that holds the device comes last (see IsHolding). Escape is the
// device's back key. A mouse wheel zooms like a pinch.
class TouchInputMethod : public InputMethod {
public:
    explicit TouchInputMethod(Engine::World &world);

    bool GetBackButtonDown() override;
    double GetZoomAxisValue() override;
    bool GetPrimaryHitInputDown() override;
    bool GetPrimaryHitInput(TouchPhases excluded = 0) override;
    bool GetPrimaryHitInputUp() override;
    Engine::Vector3 GetPrimaryInputPosition() override;
    SwipeType GetSwipeDirection() override;
    bool GetDoubleTap() override;

protected:
    const Engine::Input &mInput;

private:
    std::vector<Engine::Touch> Fingers() const;

    static constexpr double SwipeDistance = 0.05;     // shares of the screen; shorter movements are no swipe
    static constexpr double ZoomThreshold = 0.05;     // share of its width that fingers spread or close first
    static constexpr double ZoomSpeed = 70;           // for a pinch across the whole width
    static constexpr double DoubleTapSeconds = 0.3;   // from the first touch to the second release
    static constexpr double DoubleTapDistance = 0.05; // share of the screen's height between the taps

    const Engine::World &mWorld;
    const Engine::Screen &mScreen;

    struct { // pixels between the two fingers
        std::pair<int, int> Fingers{-1, -1};
        double Start = 0, Before = 0, Spread = 0; // at the reference, a frame ago, and their difference then
    } mPinch;
    struct {
        int Finger = -1; // -1: none, or its swipe was reported
        Engine::Vector2 Start{0};
    } mSwipe;
    struct {
        double Until = -1; // when the second tap comes too late; -1: none is awaited
        bool Once = false; // the first tap is over
        Engine::Vector2 Start{0};
    } mTaps;
};

} // namespace Ordova
