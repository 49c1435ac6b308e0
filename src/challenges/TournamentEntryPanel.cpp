#include "challenges/TournamentEntryPanel.h"
#include "backend/WebApiConnection.h"
#include "challenges/TournamentEntryScrollItemAdapter.h"
#include "economy/LobbyPurchases.h"
#include "engine/ui/Toggle.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "lobby/Disciplines.h"
#include "lobby/GameModeRulesInfoPanel.h"
#include "lobby/MatchEntries.h"
#include "lobby/UserDataRefresh.h"
#include "player_ui/Money.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include "social/DuelController.h"
#include "social/DuelWarningPanel.h"
#include <cmath>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void TournamentEntryPanel::OnCreate() {
    mArenas = View.Arenas->Object().Add<TournamentEntryScrollItemAdapter>();
    mArenas->Init();
    mArenas->Chosen = [this](const Tournaments::Tier &tier) { OnTournamentPlayButtonClicked(tier); };
    int i = 0;
    for (Engine::SceneObject *dot : View.Pages->Object().Children())
        dot->Find<Engine::Toggle>()->Changed.Add(Engine::Ref<Engine::Component>(this),
                                                 [this, i = i++](bool) { OnToggleButtonPressed(i); });
    if (auto *record = World().Try<UserDataRefresh>())
        record->OnUserDataUpdated.Add(this, [this] {
            if (IsActive && !mIsRequestPending) UpdateBets();
        });
    View.EightBallInfo->Object().SetActive(true); // the rules of whatever is chosen
    View.EightBallInfo->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->Open(&GameModeRulesInfoPanel::SetShowOption, World().Get<MatchEntries>().SelectedGameType);
    });
}

void TournamentEntryPanel::SetLocalizations() {
    if (const auto *entries = World().Try<MatchEntries>())
        View.GameType->SetKey(DisciplineOf(entries->SelectedGameType).Name);
    if (mArenas) mArenas->UpdateAllVisibleItems();
}

void TournamentEntryPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    SetLocalizations();
    UpdateBets();
    if (mIsRequestPending) mOwner->EnableBlocker(*this); // what lay over it let go
}

Engine::Widget *TournamentEntryPanel::FirstByKeys() const {
    return mArenas->Best();
}

void TournamentEntryPanel::UpdateBets() {
    const GameType gameType = World().Get<MatchEntries>().SelectedGameType;
    const PlayerData &player = *mWebConnection->PlayerData;
    mArenas->ShowItems(Tournaments::ArenasOf(*player.LoginData, gameType),
                       player.GetUserTournamentProgress(gameType), *player.UserData);
}

void TournamentEntryPanel::OnFrame() {
    const int lit = int(std::lround(View.Arenas->Share() * (mArenas->Count() - 1)));
    int i = 0;
    for (Engine::SceneObject *dot : View.Pages->Object().Children()) {
        dot->SetActive(i < mArenas->Count());
        dot->Find<Engine::Widget>()->On = i++ == lit;
    }
}

void TournamentEntryPanel::OnToggleButtonPressed(int index) {
    constexpr double seconds = 0.25;
    mOwner->PlaySound(SoundType::MenuClick, true);
    const double share = index / std::max(mArenas->Count() - 1., 1.); // of the way, which lights this dot
    mArenas->SmoothScrollTo(index, seconds, share, share);
}

void TournamentEntryPanel::OnTournamentPlayButtonClicked(const Tournaments::Tier &tier) {
    if (mIsRequestPending) return;
    const std::string &invited = World().Get<DuelController>().LastDuelTargetId();
    if (invited.empty()) {
        mOwner->PlaySound(SoundType::MenuClick, true);
        return CheckEntry(tier);
    }
    mOwner->PlaySound(SoundType::Duel, true);
    mOwner->Open(&DuelWarningPanel::InitData, invited, [this, tier] { CheckEntry(tier); });
}

void TournamentEntryPanel::CheckEntry(const Tournaments::Tier &tier) {
    const UserData &user = *mWebConnection->PlayerData->UserData;
    if (Tournaments::Balance(user, tier.EntryPriceType) < Tournaments::EntryFee(tier))
        return SayWhatIsMissing(tier);
    Enter(tier);
}

void TournamentEntryPanel::SayWhatIsMissing(const Tournaments::Tier &tier) {
    const int64_t balance = Tournaments::Balance(*mWebConnection->PlayerData->UserData, tier.EntryPriceType);
    mOwner->SendEvent("RankedBetSystem", "RankedBetEntryNotEnoughGold",
                      "Tier " + std::to_string(tier.TierIndex + 1), 1);
    auto &purchases = World().Get<LobbyPurchases>();
    purchases.PaymentOriginData = PaymentOrigin::TournamentEntry;
    purchases.GoToNotEnoughCurrencyPopup(
        FormatText(Localization::Localize("ID_YouNeedXMoreToEnter"), Money::Amount(balance),
                   Money::NameOf(tier.EntryPriceType, Tournaments::EntryFee(tier) - balance),
                   Money::Amount(Tournaments::EntryFee(tier) - balance), Tournaments::NameOf(tier)),
        tier.EntryPriceType, Tournaments::EntryFee(tier));
}

void TournamentEntryPanel::Enter(const Tournaments::Tier &tier) {
    mIsRequestPending = true;
    mOwner->EnableBlocker(*this);
    mOwner->SendEvent("RankedBetSystem", "RankedBetEntryChipApproved",
                      "Tier " + std::to_string(tier.TierIndex + 1), 1);
    mWebConnection->Post(Calls::EnterTier, {tier.GameType, tier.TierIndex}, this, [this](const auto &result) {
        mIsRequestPending = false;
        mOwner->DisableBlocker(*this);
        if (!result.Succeeded()) {
            mOwner->SendEvent("RankedBetSystem", "RankedBetEntryFailed",
                              std::string(NameOfMember(result.Status)), 1);
            mOwner->PlaySound(SoundType::Info, true);
            return mOwner->ShowErrorMessageBox();
        }
        mWebConnection->PlayerData->AddOrUpdateUserTournamentProgress(result.Data.UserProgress);
        mOwner->GoToPanel(Ordova::PanelType::RoundEntry);
        mOwner->SendEvent("RankedBetSystem", "RankedBetSelected",
                          std::to_string(result.Data.UserProgress.CurrentTierIndex.value_or(0)), 1);
    });
}

} // namespace UI
} // namespace Ordova
