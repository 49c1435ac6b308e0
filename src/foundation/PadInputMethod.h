/*
 * Puts the answers of a pad in place of those of TouchInputMethod, through the same virtual
 * functions, so callers need not know which of the two they hold. The constructors come from the
 * base and no fields are added.
 */
#pragma once
#include "foundation/TouchInputMethod.h"

namespace Ordova {

// Touch, and beside it the buttons and sticks of a pad.
class PadInputMethod : public TouchInputMethod {
public:
    using TouchInputMethod::TouchInputMethod;

    bool GetSubmitButtonDown() override;
    bool GetBackButtonDown() override;
    bool GetOptionButtonDown() override;
    bool GetInfoButtonDown() override;
    bool GetLeftShoulderButtonDown() override;
    bool GetRightShoulderButtonDown() override;
    bool GetRightThumbstickButtonDown() override;
    bool GetLeftThumbstickButtonDown() override;
    // Triggers give an axis value, unlike the buttons' yes or no.
    double GetLeftTriggerDown() override;
    double GetRightTriggerDown() override;
    Engine::Vector3 GetLeftThumbStick() override;
    Engine::Vector3 GetRightThumbStick() override;
    bool GetDPadRightButtonDown() override;
    bool GetDPadLeftButtonDown() override;
    bool GetDPadUpButtonDown() override;
    bool GetDPadDownButtonDown() override;
    bool GetMenuButtonDown() override;
    bool GetOtherButtonDown() override;
};

} // namespace Ordova
