#include "foundation/ui/OverlayController.h"
#include "engine/ui/Widget.h"
#include "foundation/ui/GuiExtensions.h"

namespace Ordova {
inline namespace UI {

void OverlayController::OnCreate() {
    canvasGroup()->Events().Clicked.Add(Engine::Ref<Engine::Component>(this), [this](auto &) { Hide(); });
}
void OverlayController::Show() {
    gameObject().SetActive(true);
    ShowCanvasGroup(*canvasGroup());
    OnShown();
}
void OverlayController::Hide() {
    HideCanvasGroup(*canvasGroup());
    OnHide();
}

} // namespace UI
} // namespace Ordova
