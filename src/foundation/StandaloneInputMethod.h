#pragma once
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "foundation/InputMethod.h"

namespace Ordova {

// Mouse and keyboard of a computer, and a pad's buttons for menus. The game itself lets the mouse pose as a
// finger; install this one with CrossPlatformInput::SetCurrentInputMethod.
class StandaloneInputMethod : public InputMethod {
public:
    explicit StandaloneInputMethod(Engine::World &world);

    bool GetSubmitButtonDown() override { return mInput.Pressed(Key::Enter) || mInput.Pressed(Pad::A); }
    bool GetBackButtonDown() override { return mInput.Pressed(Key::Escape) || mInput.Pressed(Pad::B); }
    bool GetOptionButtonDown() override { return mInput.Pressed(Pad::Y); }
    bool GetInfoButtonDown() override { return mInput.Pressed(Pad::X); }
    bool GetLeftShoulderButtonDown() override { return mInput.Pressed(Pad::L1); }
    bool GetRightShoulderButtonDown() override { return mInput.Pressed(Pad::R1); }
    bool GetMenuButtonDown() override { return mInput.Pressed(Pad::Menu); }

    double GetZoomAxisValue() override { return mInput.Wheel() * WheelZoom; }
    bool GetPrimaryHitInputDown() override { return mInput.Pressed(Mouse::Left) && !IsMouseOutsideScreen(); }
    bool GetPrimaryHitInput(TouchPhases = 0) override { return GetMouseButton(0); }
    bool GetPrimaryHitInputUp() override { return mInput.Released(Mouse::Left) || IsMouseOutsideScreen(); }
    Engine::Vector3 GetPrimaryInputPosition() override { return {mInput.Pointer(), 0}; }
    Engine::Vector3 GetAxis() override;
    bool GetPowerInput() override { return mInput.Held(Key::Space); }
    bool GetPowerInputDown() override { return mInput.Pressed(Key::Space); }
    bool GetPowerInputUp() override { return mInput.Released(Key::Space); }
    bool GetPreciseAimInput() override { return mInput.Held(Key::Shift); }
    bool GetSpinInput() override { return mInput.Held(Mouse::Right); }
    bool GetCameraChangeInputDown() override { return mInput.Pressed(Key::Tab); }
    bool GetQuickCameraInput() override { return mInput.Held(Key::Control); }
    bool GetMouseButton(int button) override { return mInput.Held(Mouse(button)) && !IsMouseOutsideScreen(); }

private:
    using Key = Engine::Key;
    using Pad = Engine::PadButton;
    using Mouse = Engine::MouseButton;
    static constexpr double AxisPerPixel = 0.1;
    bool IsMouseOutsideScreen() const;

    const Engine::Input &mInput;
    const Engine::Screen &mScreen;
};

} // namespace Ordova
