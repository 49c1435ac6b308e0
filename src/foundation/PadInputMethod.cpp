/*
 * Answers questions about a pad by asking mInput anew at each call, so nothing is kept here
 * between calls. Buttons go through Pressed, triggers and sticks through Axis. Every override
 * except the back button's replaces the answer of TouchInputMethod altogether.
 */
#include "foundation/PadInputMethod.h"
#include "engine/input/Input.h"

namespace Ordova {
using Engine::PadAxis;
using Engine::PadButton;

bool PadInputMethod::GetBackButtonDown() {
    // A press on either source counts. Without the call to the base, whatever way back it offers
    // would be lost.
    return TouchInputMethod::GetBackButtonDown() || mInput.Pressed(PadButton::B);
}
bool PadInputMethod::GetSubmitButtonDown() {
    return mInput.Pressed(PadButton::A);
}
bool PadInputMethod::GetOptionButtonDown() {
    return mInput.Pressed(PadButton::Y);
}
bool PadInputMethod::GetInfoButtonDown() {
    return mInput.Pressed(PadButton::X);
}
bool PadInputMethod::GetLeftShoulderButtonDown() {
    return mInput.Pressed(PadButton::L1);
}
bool PadInputMethod::GetRightShoulderButtonDown() {
    return mInput.Pressed(PadButton::R1);
}
bool PadInputMethod::GetRightThumbstickButtonDown() {
    return mInput.Pressed(PadButton::R3);
}
bool PadInputMethod::GetLeftThumbstickButtonDown() {
    return mInput.Pressed(PadButton::L3);
}
bool PadInputMethod::GetDPadRightButtonDown() {
    return mInput.Pressed(PadButton::Right);
}
bool PadInputMethod::GetDPadLeftButtonDown() {
    return mInput.Pressed(PadButton::Left);
}
bool PadInputMethod::GetDPadUpButtonDown() {
    return mInput.Pressed(PadButton::Up);
}
bool PadInputMethod::GetDPadDownButtonDown() {
    return mInput.Pressed(PadButton::Down);
}
bool PadInputMethod::GetMenuButtonDown() {
    return mInput.Pressed(PadButton::Menu);
}
bool PadInputMethod::GetOtherButtonDown() {
    return mInput.Pressed(PadButton::View);
}
// Gives the axis value as a number, not a press, so a caller has to choose its own threshold.
double PadInputMethod::GetLeftTriggerDown() {
    return mInput.Axis(PadAxis::L2);
}
Engine::Vector3 PadInputMethod::GetLeftThumbStick() {
    // A stick has two axes; z stays 0.
    return {mInput.Axis(PadAxis::LeftX), mInput.Axis(PadAxis::LeftY), 0};
}
double PadInputMethod::GetRightTriggerDown() {
    return mInput.Axis(PadAxis::R2);
}
Engine::Vector3 PadInputMethod::GetRightThumbStick() {
    return {mInput.Axis(PadAxis::RightX), mInput.Axis(PadAxis::RightY), 0};
}

} // namespace Ordova
