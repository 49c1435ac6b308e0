/*
 * Shows the picture of a pad button on its own object, or hides that object, as the control can be
 * used or not.
 */
#include "foundation/HotkeyImage.h"
#include "engine/ui/Image.h"
#include "engine/ui/Selectable.h"

namespace Ordova {

void HotkeyImage::OnCreate() {
    // A ShowHotkey that came before OnCreate has set mWanted and must not be undone here.
    if (!mWanted) HideHotkey();
}

void HotkeyImage::ShowHotkey() {
    // Decided at this call only: when the control's state changes, call again.
    mWanted = !Selectable || Selectable->InteractableInGroups();
    rectTransform<Engine::Image>()->Picture = CrossPlatformInput::GetButtonSprite(Hotkey);
    gameObject().SetActive(mWanted);
}
void HotkeyImage::HideHotkey() {
    mWanted = false;
    gameObject().SetActive(false);
}

void HotkeyImage::ChangeSize(double width, double height) {
    rectTransform()->Place.Width = float(width);
    rectTransform()->Place.Height = float(height);
}

} // namespace Ordova
