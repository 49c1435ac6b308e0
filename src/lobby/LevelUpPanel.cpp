#include "lobby/LevelUpPanel.h"
#include "engine/ui/Tween.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "backend/PopupQueueItem.h"

namespace Ordova {
inline namespace UI {

static constexpr double Delay = 0.35, Growing = 0.4; // seconds

void LevelUpPanel::OnCreate() {
    DefaultHighlightedButton = View.Continue;
    View.Continue->Clicked.Add(this, &LevelUpPanel::OnCloseButtonClicked);
}
void LevelUpPanel::Initialize(PanelOwner &owner, Ordova::PanelType panelType) {
    VantikPanel::Initialize(owner, panelType);
    ShowOption = ShowPanelOption::Popup;
    AnimationManager().Rising = View.Dialog;
}

void LevelUpPanel::ShowPopup(const PopupQueueItem &item) {
    if (!item.LevelUpData) return;
    mNewLevel = item.LevelUpData->NewLevel;
    mStars = item.LevelUpData->StarsGained;
    View.Level->SetText(std::to_string(item.LevelUpData->OldLevel));
    SetLocalizations();
}
void LevelUpPanel::ShowSample() {
    ShowPopup({.LevelUpData = OrdovaService::LevelUpData{23, 24, 2, 0}});
}
void LevelUpPanel::SetLocalizations() {
    View.Stars->Object().SetActive(mStars > 0);
    View.Stars->SetText(FormatText(Localization::Localize("ID_YouEarnedX"),
                                   FormatText(Localization::Localize("ID_AmountStar"), mStars)));
}

void LevelUpPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    mOwner->PlaySound(SoundType::LevelUp, true);
    Engine::Tween::Run(*this, Delay, {}, [this] {
        View.Level->SetText(std::to_string(mNewLevel));
        Engine::Tween::Run(
            *this, Growing,
            [this](double t) {
                View.Medal->Object().Transform.LocalScale = Engine::Vector3(0.75 + 0.25 * t);
            },
            {}, Engine::Ease::Back);
    });
}

} // namespace UI
} // namespace Ordova
