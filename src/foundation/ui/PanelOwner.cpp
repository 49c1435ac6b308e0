#include "foundation/ui/PanelOwner.h"
#include "engine/ui/Widget.h"
#include "foundation/Localization.h"
#include "foundation/ui/InputBlocker.h"

namespace Ordova {
inline namespace UI {

void PanelOwner::ShowErrorMessageBox() {
    ShowMessageBox({.Title = Localization::Localize("ID_Error"),
                    .Description = Localization::Localize("ID_SomethingWentWrong")});
}

InputBlocker &PanelOwner::Blocker() {
    if (!mBlocker) {
        Engine::SceneObject &object = gameObject().Child("Blocker");
        object.Add<Engine::Widget>();
        mBlocker = object.Add<InputBlocker>();
        mBlocker->ScreenOnTop = [this] { return ScreenOnTop(); };
    }
    return *mBlocker;
}
void PanelOwner::ScreenIsGone(const Engine::SceneObject &screen) {
    if (mBlocker) mBlocker->ScreenIsGone(screen);
}
void PanelOwner::EnableBlocker(Engine::Component &owner) {
    Blocker().Hold(owner);
}
void PanelOwner::DisableBlocker(Engine::Component &owner) {
    Blocker().Release(owner);
}

} // namespace UI
} // namespace Ordova
