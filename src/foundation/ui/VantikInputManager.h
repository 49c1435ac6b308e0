#pragma once
#include "engine/ui/Selectable.h"
#include "foundation/HotkeyImage.h"
#include "foundation/ui/GamePadAdapter.h"

namespace Ordova {

// Hands the buttons of a pad, and the device's back key, to the adapter of the newest panel or of the
// selected control, or else presses the control whose layout names that button: one a frame at most, and none
// while the player writes. Once a pad is in use, each of those controls shows its button, until something is
// touched. One for each scene, on its canvas.
class VantikInputManager : public VantikBehaviour {
public:
    // Asked first when back is pressed; true: that was all. The lobby steps back through its screens here,
    // and a running tutorial swallows the key.
    std::function<bool()> OnBack;

    // The mouse came upon a control, other than a text field or one with the tag "NoPointerEnterSound".
    std::function<void()> PlayMouseOver;

    // Shows there what a stick or trigger does, as long as a pad is in use.
    void AddSign(Engine::SceneObject &image, HotKey sign);

    static void SetGamePadAdapter(GamePadAdapter &adapter) { sCurrent = adapter; }
    static void ResetInputActions() { sCurrent = nullptr; }

    void OnCreate() override;
    void OnFrame() override;

private:
    Engine::Selectable *ControlOf(std::string_view key) const; // nullptr: it presses none
    void ShowHotkeys();
    HotkeyImage &HotkeyOn(Engine::Selectable &control);

    static inline Engine::Ref<GamePadAdapter> sCurrent; // survives scene loads
    Engine::Ref<Engine::Component> mPressed;            // the control that was touched last
    bool mIsTyping = false;                             // as of the last frame
    std::vector<Engine::Ref<HotkeyImage>> mHotkeys;     // made so far, on controls
    std::vector<Engine::Ref<HotkeyImage>> mSigns;       // beside words
    bool mUsesPad = false;
    double mNextLook = 0; // real time
};

} // namespace Ordova
