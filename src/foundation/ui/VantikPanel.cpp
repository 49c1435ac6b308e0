#include "foundation/ui/VantikPanel.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "foundation/ui/RemotePictures.h"
#include "foundation/ui/SelectableMenuButton.h"

namespace Ordova {
inline namespace UI {

PanelAnimationManager &VantikPanel::AnimationManager() const {
    if (auto *manager = gameObject().Find<PanelAnimationManager>()) return *manager;
    return gameObject().Add<PanelAnimationManager>();
}

void VantikPanel::Initialize(PanelOwner &owner, Ordova::PanelType panelType) {
    mOwner = owner;
    mWebConnection = owner.WebConnection;
    PanelType = panelType;
    ShowOption = ShowPanelOption::HidePrevious;
    FirstTimeShown = false;
    const PanelOwner::Place place = owner.PanelPlace();
    Localization::OnLocalizeChanged.Remove(std::exchange(mLanguageHandler, 0));
    if (place == PanelOwner::Place::Loading) return; // it has no language yet
    mLanguageHandler =
        Localization::OnLocalizeChanged.Add(Engine::Ref<Engine::Component>(this), [this] { FillTexts(); });
    if (place == PanelOwner::Place::Lobby) FillTexts();
}
void VantikPanel::FillTexts() { // a fault in one screen doesn't keep the others from theirs
    World().Guard("texts", [this] { SetLocalizations(); });
}

void VantikPanel::ShowPanel() {
    if (!gameObject().Active()) {
        canvasGroup()->Alpha = 0;
        gameObject().SetActive(true);
    }
    if (!std::exchange(FirstTimeShown, true)) World().Guard("a screen", [this] { OnShownForFirstTime(); });
    if (mOwner) mOwner->SendEvent("Screen", NameOf(PanelType), "", 1);
    AnimationManager().PlayShowAnimation();
}
void VantikPanel::HidePanel() {
    AnimationManager().PlayHideAnimation();
}

void VantikPanel::Focus() {
    const std::string button = DefaultHighlightedButton ? DefaultHighlightedButton->Object().Name : "NULL";
    Logger::Log(gameObject().Name + " DefaultHighlightedButton: " + button, LogLevel::Debug_2);
    auto &interface = World().Get<Engine::Interface>();
    interface.FirstByKeys = [self = Engine::Ref<VantikPanel>(this)]() -> Engine::Widget * {
        if (!self) return nullptr;
        Engine::Selectable *last = self->LastHighlightedButton.Get(); // it may have gone since
        return last && last->Live() && last->InteractableInGroups() ? last : self->FirstByKeys();
    };
    if (PanelType != Ordova::PanelType::DuelChooseGameMode && !BeginsSelected) return;
    auto *first = dynamic_cast<Engine::Selectable *>(interface.FirstByKeys());
    if (!first) return;
    interface.Select(first);
    if (auto *button = first->Object().Find<SelectableMenuButton>()) button->KeepEnabledOnInit = true;
}

void VantikPanel::OnShown(bool) {
    Focus();
    IsActive = true;
}
void VantikPanel::OnShown(OrdovaService::ObjectiveType objective, bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    if (mOwner) mOwner->HandleObjectiveProgress(objective);
}
void VantikPanel::OnHide() {
    LastHighlightedButton = nullptr;
    IsActive = false;
    std::vector<RemotePictures *> pictures;
    gameObject().FindAll(pictures);
    for (RemotePictures *one : pictures) one->ClearAll();
    OnHideEvent(); // the next popup may fill this screen anew at once
}
void VantikPanel::OnVisibilityChanged(bool visibility) {
    IsVisible = visibility;
    Logger::Log(gameObject().Name + " IsVisible = " + (visibility ? "True" : "False"), LogLevel::Debug_2);
    VisibilityChanged(visibility);
}
void VantikPanel::OnCloseButtonClicked() {
    if (!mOwner) return;
    mOwner->PlaySound(SoundType::ButtonClick, true);
    Close();
}
void VantikPanel::Close() {
    if (mOwner) mOwner->Close(*this);
}

} // namespace UI
} // namespace Ordova
