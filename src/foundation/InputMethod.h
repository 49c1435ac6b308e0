#pragma once
#include "engine/math/Math.h"
#include <cstdint>

namespace Ordova {

enum class SwipeType { Up, Down, Left, Right, None };

// Sets of touch phases: the bit of phase p is 1 << p.
using TouchPhases = uint8_t;
constexpr TouchPhases EndedOrCancelled = 8 | 16;

// What the player's hands do in this frame, by one kind of device. Everybody asks through
// CrossPlatformInput. A method answers "nothing" to whatever its device lacks.
class InputMethod {
public:
    virtual ~InputMethod() = default;

    virtual bool GetSubmitButtonDown() { return false; }
    virtual bool GetBackButtonDown() { return false; }
    virtual bool GetOptionButtonDown() { return false; }
    virtual bool GetInfoButtonDown() { return false; }
    virtual bool GetLeftShoulderButtonDown() { return false; }
    virtual bool GetRightShoulderButtonDown() { return false; }
    virtual bool GetRightThumbstickButtonDown() { return false; }
    virtual bool GetLeftThumbstickButtonDown() { return false; }
    virtual double GetLeftTriggerDown() { return 0; }
    virtual double GetRightTriggerDown() { return 0; }
    virtual Engine::Vector3 GetLeftThumbStick() { return {}; }
    virtual Engine::Vector3 GetRightThumbStick() { return {}; }
    virtual bool GetDPadRightButtonDown() { return false; }
    virtual bool GetDPadLeftButtonDown() { return false; }
    virtual bool GetDPadUpButtonDown() { return false; }
    virtual bool GetDPadDownButtonDown() { return false; }
    virtual bool GetMenuButtonDown() { return false; }
    virtual bool GetOtherButtonDown() { return false; }

    // Fingers apart or wheel forward: positive. Ask once a frame.
    virtual double GetZoomAxisValue() { return 0; }
    virtual bool GetPrimaryHitInputDown() { return false; }
    virtual bool GetPrimaryHitInput(TouchPhases /*excluded*/ = 0) { return false; }
    virtual bool GetPrimaryHitInputUp() { return false; }
    virtual Engine::Vector3 GetPrimaryInputPosition() { return {}; } // pixels from the lower left corner
    virtual Engine::Vector3 GetAxis() { return {}; }                 // movement of the mouse
    virtual double GetPowerAxis() { return 0; }
    virtual bool GetPowerInput() { return false; }
    virtual bool GetPowerInputDown() { return false; }
    virtual bool GetPowerInputUp() { return false; }
    virtual bool GetPreciseAimInput() { return false; }
    virtual bool GetSpinModeInput() { return false; }
    virtual bool GetSpinInput() { return false; }
    virtual bool GetCameraChangeInputDown() { return false; }
    virtual bool GetQuickCameraInput() { return false; }
    virtual SwipeType GetSwipeDirection() { return SwipeType::None; } // ask once a frame
    virtual bool GetDoubleTap() { return false; }                     // ask once a frame
    virtual bool GetMouseButton(int /*button*/) { return false; }     // 0 left, 1 right, 2 middle

protected:
    static constexpr double WheelZoom = 4; // for a notch of the mouse wheel
};

} // namespace Ordova
