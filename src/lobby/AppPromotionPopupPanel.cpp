#include "lobby/AppPromotionPopupPanel.h"
#include "backend/VantikUrlManager.h"
#include "backend/WebConfig.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/FormatText.h"
#include "foundation/GuiLocalize.h"
#include "foundation/Localization.h"
#include "lobby/Disciplines.h"

namespace Ordova {
inline namespace UI {

void AppPromotionPopupPanel::OnCreate() {
    DefaultHighlightedButton = View.Play;
    View.Play->Clicked.Add(this, &AppPromotionPopupPanel::OnPlayButtonClicked);
    View.Close->Clicked.Add(this, &AppPromotionPopupPanel::OnCloseButtonClicked);
}

void AppPromotionPopupPanel::ShowPanel() {
    PopupPanel::ShowPanel();
    UpdateUI();
}
void AppPromotionPopupPanel::ShowSample() {
    SetGameType(GameType::Snooker);
}

const SiblingGame *AppPromotionPopupPanel::Sibling() const {
    const WebConfig &config = World().Get<WebConfig>();
    if (IsSnooker(mGameType)) return &config.Snooker;
    return IsPocketless(mGameType) ? &config.Carom : nullptr;
}

void AppPromotionPopupPanel::UpdateUI() {
    const SiblingGame *game = Sibling();
    if (!game) return;
    const bool isSnooker = IsSnooker(mGameType);
    const char *logo = DisciplineOf(isSnooker ? GameType::Snooker : GameType::Carom).Picture;
    View.AppLogo->Picture = World().Get<Engine::LayoutLibrary>().Pictures.Read(logo);
    View.Title->SetText(
        FormatText(Localization::Localize("ID_AppPromotion"),
                   GuiLocalize::ProcessCaseType(game->Name, GuiLocalize::CaseType::AllUpper)));
    View.AppName->SetText(game->Name);
    View.Info->SetKey(isSnooker ? "ID_AppPromotionTitleInfoSnooker" : "ID_AppPromotionTitleInfoCarom");
    View.Play->Object().FindBelow<Engine::Text>()->SetText(Localization::Localize("ID_Play") + " " +
                                                           game->Name);
    View.Play->Interactable = !game->AppLink.empty();
}

void AppPromotionPopupPanel::OnPlayButtonClicked() {
    if (const SiblingGame *game = Sibling())
        World().Get<VantikUrlManager>().OpenUrl(game->AppLink, game->StoreLink);
}

} // namespace UI
} // namespace Ordova
