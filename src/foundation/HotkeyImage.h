#pragma once
#include "foundation/CrossPlatformInput.h"
#include "foundation/VantikBehaviour.h"

namespace Engine {
class Selectable;
}
namespace Ordova {

// Shows on a control which button of the pad it answers to. Sits on an Image, and is hidden at first.
class HotkeyImage : public VantikBehaviour {
public:
    HotKey Hotkey = HotKey::None;
    Engine::Ref<Engine::Selectable> Selectable; // the control, if there is one

    void ShowHotkey(); // hides it while the control can't be used
    void HideHotkey();
    void ChangeSize(double width, double height);
    void ChangeSize(double side) { ChangeSize(side, side); }

    void OnCreate() override;

private:
    bool mWanted = false;
};

} // namespace Ordova
