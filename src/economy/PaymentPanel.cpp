#include "economy/PaymentPanel.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/PlayerObjectiveData.h"
#include "economy/CurrencyInfoPanel.h"
#include "economy/Goods.h"
#include "economy/LobbyPurchases.h"
#include "economy/Money.h"
#include "economy/PaymentItem.h"
#include "economy/store/StorePurchaseConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/GamePadAdapter.h"
#include "lobby/LobbyManager.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

static constexpr int Cards = 6;

void PaymentPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    auto &pad = gameObject().Add<GamePadAdapter>();
    pad.Initialize();
    pad.AddGamepadAction(GamePadActionType::Menu, [this] { View.Info->Click(); });
    View.Close->Clicked.Add(this, &PaymentPanel::OnCloseButtonClicked);
    View.Info->Clicked.Add(self, [this] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->Open<CurrencyInfoPanel>();
    });
    for (size_t i = 0; i < Cards; ++i) {
        mCards.push_back(PaymentItem::Make(*View.Packages));
        mCards.back()->View.Root->Clicked.Add(self, [this, i] { OnCardClicked(i); });
    }
    mCards.back()->View.Best->Object().SetActive(true);
    DefaultHighlightedButton = mCards.front()->View.Root;
}

void PaymentPanel::SetShowOption(const std::string &explanation) {
    mExplanation = explanation;
    ShowOption = explanation.empty() ? ShowPanelOption::HidePrevious : ShowPanelOption::Popup;
    SetLocalizations();
}

void PaymentPanel::SetLocalizations() {
    const auto say = [](const char *key) { return Localization::Localize(key); };
    const bool isPopup = !mExplanation.empty();
    View.Dark->Object().SetActive(isPopup);
    View.BackRoom->Object().SetActive(!isPopup);
    View.Info->Object().SetActive(!isPopup);
    View.Close->Object().SetActive(isPopup);
    View.Information->Object().SetActive(isPopup);
    View.Information->SetText(mExplanation);
    const std::string currency = Money::NameOf(SellsGold() ? PriceType::Gold : PriceType::Chip);
    View.Title->SetText(isPopup ? FormatText(say("ID_NotEnoughCurrency"), currency)
                                : say(SellsGold() ? "ID_BuyGold" : "ID_BuyChips"));
}

void PaymentPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    SetLocalizations();
    UpdateData();
}
void PaymentPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(SellsGold() ? ObjectiveType::VisitGoldPurchasePage
                                     : ObjectiveType::VisitChipsPurchasePage,
                         visibleAtBackground);
}

void PaymentPanel::UpdateData() {
    const PlayerData &player = *mWebConnection->PlayerData;
    mPackages = SellsGold() ? Goods::GoldPackages(player) : std::vector<PaymentItemData>();
    mOffers = SellsGold() ? std::vector<OfferData>() : Goods::ChipOffers(player);
    for (size_t i = 0; i < mCards.size(); ++i) {
        mCards[i]->gameObject().SetActive(i < std::max(mPackages.size(), mOffers.size()));
        if (i < mPackages.size()) mCards[i]->UpdateData(mPackages[i], int(i) + 1, *mWebConnection);
        if (i < mOffers.size()) mCards[i]->UpdateData(mOffers[i], int(i) + 1, *mWebConnection);
    }
}

// ---- Buying ----

void PaymentPanel::OnCardClicked(size_t index) {
    mOwner->PlaySound(SoundType::MenuClick, true);
    if (SellsGold())
        return World().Get<StorePurchaseConnection>().Pay(
            mPackages[index], *mOwner, this,
            [this](const V2PaymentResult &result) { OnPaymentCompleted(result); });
    const OfferData offer = mOffers[index];
    World().Get<LobbyPurchases>().BuyOffer(offer, TransactionOrigin::Shop, [this, offer](const auto &answer) {
        if (!answer.Succeeded()) return mOwner->ShowErrorMessageBox();
        mWebConnection->UpdateUserCurrency(answer.Data.FinalChips, answer.Data.FinalGolds);
        ShowWhatCame(offer.OfferRewards.front());
    });
}

void PaymentPanel::OnPaymentCompleted(const V2PaymentResult &result) {
    if (!result.Error.empty()) return;
    mWebConnection->Post(Calls::SetPaymentOrigin, {{}, World().Get<LobbyPurchases>().PaymentOriginData});
    ShowWhatCame({.GoldAmount = result.PaymentItem.PriceAmount});
}

// A popup was opened for want of money: it has done its work.
void PaymentPanel::ShowWhatCame(const ItemDetailData &reward) {
    auto &lobby = World().Get<LobbyManager>();
    if (!mExplanation.empty()) lobby.PullAPanelFromStack(PanelType);
    lobby.ShowRewards({reward}, true, "ID_PurchaseSuccess");
}

} // namespace UI
} // namespace Ordova
