#include "match_ui/EnergyInfoPanel.h"
#include "backend/WebApiConnection.h"
#include "economy/Purchases.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "player_ui/Money.h"
#include "protocol/ShopData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {

void EnergyInfoPanel::SetUp(IngameUIManager &interface) {
    mInterface = interface;
    interface.AddSheetBelowBoard(*View.Strip, *View.No);
    View.Lacking->SetText(FormatText(Say("ID_NotEnoughCurrency"), Money::NameOf(PriceType::Gold)));
}

void EnergyInfoPanel::SetupPanel(int offerScore, int energyFee, bool isRequested,
                                 std::function<void(bool)> answer) {
    const int energy = mInterface->GameManager->WebConnection->PlayerData->UserData->EnergyCount;
    const auto line = [](const char *key, int number) { return Labelled(Say(key), std::to_string(number)); };
    std::string detail = line("ID_NewScore", offerScore);
    if (energyFee > 0)
        detail += "  ·  " + line("ID_RequiredEnergy", energyFee) + "  ·  " + line("ID_CurrentEnergy", energy);
    View.Title->SetKey(isRequested ? "ID_ScoreUpdateRequestTitle" : "ID_ScoreUpdateTitle");
    View.Detail->SetText(detail);
    View.No->SetButtonProperties(Localization::Localize(isRequested ? "ID_Reject" : "ID_Cancel"),
                                 [this] { Answer(false); });
    View.Send->SetButtonProperties(Localization::Localize(isRequested ? "ID_Accept" : "ID_Send"),
                                   [this] { Answer(true); });
    View.Send->Object().SetActive(energy >= energyFee);
    View.Refill->Object().SetActive(false);
    mAnswer = std::move(answer);
    View.Strip->Object().SetActive(true);
    if (energy < energyFee)
        OfferRefill(
            [=, this] { SetupPanel(offerScore, energyFee, isRequested, std::exchange(mAnswer, {})); });
}

void EnergyInfoPanel::OfferRefill(std::function<void()> bought) {
    mInterface->GameManager->WebConnection->Post(
        OrdovaService::Calls::GetEnergyPrice, this, [=, this](const auto &result) {
            if (!result.Succeeded()) return;
            const int price = result.Data.RefillCost;
            mRefillPrice = price;
            View.Refill->Object().SetActive(true);
            View.Refill->SetButtonProperties(Money::Amount(price), [=, this] {
                mInterface->PlaySound(SoundType::MenuClick, true);
                World().Get<Purchases>().RefillEnergy(*mInterface, *this, price, [this, bought] {
                    if (mAnswer) bought(); // still asked
                });
            });
        });
}

void EnergyInfoPanel::OnFrame() { // he may buy some meanwhile
    const int64_t gold = mInterface->GameManager->WebConnection->PlayerData->UserData->Gold;
    View.Lacking->Object().SetActive(View.Refill->Object().ActiveSelf() && mRefillPrice > gold);
}

void EnergyInfoPanel::Withdraw() {
    View.Strip->Object().SetActive(false);
    mAnswer = nullptr;
}
void EnergyInfoPanel::Answer(bool yes) {
    mInterface->PlaySound(SoundType::ButtonClick, true);
    const auto answer = std::exchange(mAnswer, nullptr);
    Withdraw();
    if (answer) answer(yes);
}

} // namespace UI
} // namespace Ordova
