#include "challenges/RoundUnlockedAndChampionPanel.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "backend/PopupQueueItem.h"
#include "backend/WebApiConnection.h"
#include "challenges/Tournaments.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "player_ui/Money.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {

static const Tournaments::Tier *ArenaOf(const PlayerData &player, const PopupQueueItem &item) {
    const auto &won = item.WonRound;
    const Tournaments::Tier *tier =
        won && player.LoginData ? Tournaments::TierOf(*player.LoginData, won->TierIndex) : nullptr;
    return tier && won->RoundIndex < int(tier->Rounds.size()) ? tier : nullptr;
}

bool RoundUnlockedAndChampionPanel::CanShow(const PopupQueueItem &item) const {
    return ArenaOf(*mWebConnection->PlayerData, item);
}

void RoundUnlockedAndChampionPanel::ShowPopup(const PopupQueueItem &item) {
    const Tournaments::Tier *tier = ArenaOf(*mWebConnection->PlayerData, item);
    if (!tier) return;
    const auto &won = item.WonRound;
    const Tournaments::Round round = Tournaments::RoundsOf(*tier)[size_t(won->RoundIndex)];
    mIsChampion = won->RoundIndex + 1 == int(tier->Rounds.size());
    View.Title->SetText(mIsChampion
                            ? Localization::Localize("ID_Champion")
                            : FormatText(Localization::Localize("ID_RoundXUnlocked"), won->RoundIndex + 2));
    View.LeafLeft->Object().SetActive(mIsChampion);
    View.LeafRight->Object().SetActive(mIsChampion);
    View.Price->SetText(Money::InWords(round.RoundReward, round.RoundRewardPriceType));
    mPictures->Show(*View.Picture, HelperManager::GetImageUrl(HelperManager::GetVirtualCurrencyImageName(
                                       round.RoundReward, round.RoundRewardPriceType)));
}

void RoundUnlockedAndChampionPanel::OnShown(bool visibleAtBackground) {
    MomentPanel::OnShown(visibleAtBackground);
    mOwner->PlaySound(mIsChampion ? SoundType::YouWonChampionship : SoundType::ChallengeStepSuccess, true);
}

void RoundUnlockedAndChampionPanel::ShowSample() {
    ShowPopup({.WonRound = OrdovaService::WonRoundData{.TierIndex = 0, .RoundIndex = 2}});
}

} // namespace UI
} // namespace Ordova
