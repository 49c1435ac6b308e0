#include "match_ui/CaromMatchPanel.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/VantikPanel.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/EnergyInfoPanel.h"
#include "match_ui/IngameUIManager.h"
#include "protocol/MatchData.h"
#include "protocol/UserData.h"
#include "protocol/live/GameConstants.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
namespace GameConstants = OrdovaNetwork::GameConstants;

void CaromMatchPanel::SetUp(IngameUIManager &interface) {
    Initialize(interface);
    mInterface = interface;
    View.Root->Events().Clicked.Add(
        Engine::Ref<Engine::Component>(this), [this](const Engine::Pointer &pointer) { // beside the sheet
            if (World().Get<Engine::Interface>().WidgetAt(pointer.Position) == View.Root.Get()) HidePanel();
        });
}

// Nobody pays at one screen, nor against a computer that the player chose.
int CaromMatchPanel::FeeFor(int score) const {
    const V2VantikGameManager &match = *mInterface->GameManager;
    if (!match.IsAgainstPerson()) return 0;
    return GameConstants::GetEnergyFee(match.TheGameType, match.GamePlayerManager->SetScore, score);
}

void CaromMatchPanel::InitCaromMatchOffers() {
    const V2VantikGameManager &match = *mInterface->GameManager;
    const size_t open =
        match.IsAgainstPerson() ? size_t(match.WebConnection->PlayerData->EnergyCapacity()) : 100;
    const Bet bet = match.ClientConnection->MatchData().Bet;
    for (const int score : GameConstants::GetScoreOffers(match.TheGameType, bet)) {
        const bool isLocked = mOffers.size() >= open;
        const Views::ScoreOffer button(View.Offers->Object());
        button.Score->SetText(std::to_string(score));
        button.Root->Clicked.Add(Engine::Ref<Engine::Component>(this),
                                 [this, score] { OnScoreOfferItemClicked(score); });
        button.Root->Interactable = !isLocked;
        button.Lock->Object().SetActive(isLocked);
        mOffers.push_back({score, button, isLocked});
    }
}

bool CaromMatchPanel::CanRaise(int target) const {
    return std::ranges::any_of(mOffers, [target](const Offer &offer) { return offer.Score > target; });
}

void CaromMatchPanel::ShowPanel(bool isInputAffected) {
    const V2VantikGameManager &match = *mInterface->GameManager;
    const bool mayOffer = match.ShouldANewScoreUpdateRequest && !mActiveOffer, pays = match.IsAgainstPerson();
    for (const Offer &offer : mOffers) {
        const int fee = FeeFor(offer.Score);
        offer.Button.Root->Object().SetActive(mayOffer && offer.Score > match.GamePlayerManager->SetScore);
        offer.Button.Fee->SetText(std::to_string(fee));
        for (Engine::Widget *part : {static_cast<Engine::Widget *>(offer.Button.Fee.Get()),
                                     static_cast<Engine::Widget *>(offer.Button.Flash.Get())})
            part->Object().SetActive(fee > 0 && !offer.IsLocked);
    }
    View.Flash->Object().SetActive(pays);
    View.Energy->SetText(pays ? std::to_string(match.WebConnection->PlayerData->UserData->EnergyCount) : "");
    View.Status->Object().SetActive(!mayOffer);
    View.Status->SetText(
        mActiveOffer ? FormatText(Localization::Localize("ID_CaromOpponentOfferedNewScore"), mOfferedScore)
                     : Localization::Localize("ID_WaitingForOpponentResponse"));
    GuiPanel::ShowPanel(isInputAffected);
}

// ---- This player's offer ----

void CaromMatchPanel::OnScoreOfferItemClicked(int score) {
    mInterface->PlaySound(SoundType::ButtonClick, true);
    HidePanel();
    const int fee = FeeFor(score);
    EnergyInfo->SetupPanel(score, fee, false, [this, score, fee](bool sends) {
        V2VantikGameManager &match = *mInterface->GameManager;
        if (!sends || match.IsGameOver) return;
        mOfferedScore = score;
        match.ShouldANewScoreUpdateRequest = false;
        if (match.IsAgainstPerson())
            mInterface->SetPassingMessage(Localization::Localize("ID_WaitingForOpponentResponse"), 3);
        match.Line().SendEnergyMatchScoreOffer(score, fee);
    });
}

void CaromMatchPanel::BeginTurn(bool isMyTurn) {
    const bool hasPassed = std::exchange(mIsMyTurn, isMyTurn) != isMyTurn;
    const bool isAnothers = hasPassed && mInterface->GameManager->IsHotseat;
    if (isAnothers && !mActiveOffer) EnergyInfo->Withdraw();
}

// ---- The other player's ----

void CaromMatchPanel::ShowOpponentsOffer(int score, int energyFee) {
    if (IsVisible) HidePanel();
    mOfferedScore = score;
    mTurnCount = 0;
    mActiveOffer = true;
    EnergyInfo->SetupPanel(score, energyFee, true,
                           [this, energyFee](bool accepted) { AnswerOpponent(accepted, energyFee); });
}
void CaromMatchPanel::AnswerOpponent(bool accepted, int energyFee) {
    if (!std::exchange(mActiveOffer, false)) return;
    EnergyInfo->Withdraw();
    V2VantikGameManager &match = *mInterface->GameManager;
    if (accepted) match.ShouldANewScoreUpdateRequest = false; // until the new target holds
    match.Line().SendEnergyMatchScoreOfferResponse(accepted, energyFee);
}
void CaromMatchPanel::TurnPassed() {
    constexpr int longest = 2;
    if (mActiveOffer && ++mTurnCount > longest) AnswerOpponent(false, 0);
}

} // namespace UI
} // namespace Ordova
