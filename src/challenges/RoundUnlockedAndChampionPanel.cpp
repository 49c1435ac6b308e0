#include "challenges/RoundUnlockedAndChampionPanel.h"
#include "backend/HelperManager.h"
#include "backend/PopupQueueItem.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/LoginData.h"
#include "backend/contracts/UserData.h"
#include "challenges/Tournaments.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"

namespace Ordova {
inline namespace UI {

void RoundUnlockedAndChampionPanel::Initialize(PanelOwner &owner, Ordova::PanelType panelType) {
    VantikPanel::Initialize(owner, panelType);
    ShowOption = ShowPanelOption::Popup;
    AnimationManager().Rising = View.Dialog;
}

void RoundUnlockedAndChampionPanel::OnCreate() {
    auto &pictures = World().Get<Engine::LayoutLibrary>().Pictures;
    View.Rays->Picture = pictures.Read("rays.png");
    View.LeafLeft->Picture = pictures.Read("laurel-left.png");
    View.LeafRight->Picture = pictures.Read("laurel-right.png");
    DefaultHighlightedButton = View.Continue;
    View.Continue->Clicked.Add(this, &RoundUnlockedAndChampionPanel::OnCloseButtonClicked);
}

void RoundUnlockedAndChampionPanel::ShowPopup(const PopupQueueItem &item) {
    const PlayerData &player = *mWebConnection->PlayerData;
    const auto &won = item.WonRound;
    const Tournaments::Tier *tier =
        won && player.LoginData ? Tournaments::TierOf(*player.LoginData, won->TierIndex) : nullptr;
    if (!tier || won->RoundIndex >= int(tier->Rounds.size())) return;

    const Tournaments::Round round = Tournaments::RoundsOf(*tier)[size_t(won->RoundIndex)];
    const bool isChampion = won->RoundIndex + 1 == int(tier->Rounds.size());
    View.Title->SetText(isChampion
                            ? Localization::Localize("ID_Champion")
                            : FormatText(Localization::Localize("ID_RoundXUnlocked"), won->RoundIndex + 2));
    View.LeafLeft->Object().SetActive(isChampion);
    View.LeafRight->Object().SetActive(isChampion);
    View.YouWon->SetKey("ID_YouWon");
    View.Price->SetText(FormatText("{0:n0} ", round.RoundReward) +
                        Tournaments::CurrencyName(round.RoundRewardPriceType));
    gameObject().Add<RemotePictures>().Show(
        *View.Picture, HelperManager::GetImageUrl(mWebConnection->Config.ContentHost,
                                                  HelperManager::GetVirtualCurrencyImageName(
                                                      round.RoundReward, round.RoundRewardPriceType)));
}

} // namespace UI
} // namespace Ordova
