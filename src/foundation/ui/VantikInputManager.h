#pragma once
#include "foundation/ui/GamePadAdapter.h"

namespace Ordova {

// Hands the buttons of a pad, and the device's back key, to the adapter of the newest panel or of the
// selected control, or else presses the control whose layout names that button: one a frame at most, and none
// while the player writes. One for each scene, on its canvas.
class VantikInputManager : public VantikBehaviour {
public:
    // Asked first when back is pressed; true: that was all. The lobby steps back through its screens here,
    // and a running tutorial swallows the key.
    std::function<bool()> OnBack;

    // The mouse came upon a control, other than one with the tag "NoPointerEnterSound".
    std::function<void()> PlayMouseOver;

    static void SetGamePadAdapter(GamePadAdapter &adapter) { sCurrent = adapter; }
    static void ResetInputActions() { sCurrent = nullptr; }

    void OnCreate() override;
    void OnFrame() override;

private:
    void PressControl(std::string_view key);

    static inline Engine::Ref<GamePadAdapter> sCurrent; // survives scene loads
    Engine::Ref<Engine::Component> mPressed;            // the control that was touched last
    bool mIsTyping = false;                             // as of the last frame
};

} // namespace Ordova
