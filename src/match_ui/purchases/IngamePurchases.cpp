#include "match_ui/purchases/IngamePurchases.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/UserData.h"
#include "economy/Goods.h"
#include "match_ui/IngameRechargeManager.h"
#include "economy/LobbyRechargePopupManager.h"
#include "lobby/cards/Money.h"
#include "economy/PaymentHelper.h"
#include "match_ui/purchases/DetailedItemInfo.h"
#include "match_ui/purchases/IngamePaymentPanel.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/VantikPanel.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameMessageBox.h"
#include "match_ui/IngameUIManager.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void IngamePurchases::OnCreate() {
    mGameManager = Object().Find<V2VantikGameManager>();
}
int64_t IngamePurchases::BalanceOf(PriceType currency) const {
    return Money::Balance(*mGameManager->WebConnection->PlayerData->UserData, currency);
}

void IngamePurchases::Ask(const char *title, const char *question, const char *answer,
                          const std::string &name, PriceType currency, int price, std::function<void()> buy) {
    const std::string money = Money::NameOf(currency);
    mGameManager->IngameUIManager->ShowMessageBox(
        {.Title = FormatText(Say(title), name, money),
         .Description = FormatText(Say(question), name, Money::Amount(price), money) + "\n" +
                        FormatText(Say("ID_YouHaveCurrency"), Money::Amount(BalanceOf(currency)), money),
         .Buttons = {{Say(answer), std::move(buy)}, {Say("ID_Cancel"), {}, MessageBoxButtonData::Yellow}}});
}

// ---- Recharging ----

static void TellOfPurchase(IngameUIManager &interface, const BuyItemResponse &answer) {
    if (answer.BuyData.empty()) return;
    const ItemBuyData &item = answer.BuyData.front();
    interface.TellOfRecharge({item.ItemId, item.Description, answer.PriceType, answer.Price},
                             !item.Extended   ? "ID_ItemBought"
                             : item.MaxAmount ? "ID_ItemRecharged"
                                              : "ID_ItemExtended");
}

DetailedItemInfo &IngamePurchases::ItemInfo() {
    if (!mItemInfo) {
        mItemInfo = MakePanel<DetailedItemInfo>(mGameManager->IngameUIManager->gameObject());
        mItemInfo->Initialize(*mGameManager);
    }
    return *mItemInfo;
}

void IngamePurchases::ShowItem(const UserItemData &equippedItem, bool isThisPlayers) {
    ItemInfo().ShowPanel(equippedItem, isThisPlayers);
    const ItemTypeData &kind = equippedItem.ItemData.ItemType;
    if (isThisPlayers && kind.ShopItemType == ShopItemType::Charged && equippedItem.Amount < kind.ItemValue)
        OfferRecharge(equippedItem.ItemData.ItemId, false);
}

void IngamePurchases::OfferRecharge(const Guid &itemId, bool isQuick) {
    if (WebApiConnection::IsOfflineModeEnabled) return;
    mGameManager->WebConnection->Post(Calls::GetChargedItem, itemId, this, [=, this](const auto &result) {
        if (!result.Succeeded()) {
            if (isQuick) mGameManager->IngameUIManager->ShowErrorMessageBox(); // he said yes
            return;
        }
        if (isQuick) World().Get<LobbyRechargePopupManager>().RemoveOutOfChargeItem(itemId);
        PurchasableItemData item = result.Data;
        for (const UserItemData &owned :
             mGameManager->GamePlayerManager->ThisPlayer()->VantikUserData->UserItems)
            if (owned.Equals(item.ItemData)) item.CurrentAmount = owned.Amount; // what this match left of it
        ItemInfo().ShowPanel(item, isQuick);
    });
}

void IngamePurchases::RechargeItemPopup(const PurchasableItemData &item, PriceType currency, bool isQuick,
                                        std::function<void()> bought) {
    const int price = Money::PriceOf(item, currency);
    if (BalanceOf(currency) < price) {
        PaymentOriginData =
            isQuick ? PaymentOrigin::InGameOutOfChargePanel : PaymentOrigin::InGameRechargeItem;
        return ShowPaymentPanel(currency, price - BalanceOf(currency));
    }
    Ask("ID_RechargeFor", "ID_DoYouWantoRecharge", "ID_Recharge", Say(item.ItemData.Description), currency,
        price, [this, item, currency, isQuick, bought] { ConfirmRecharge(item, currency, isQuick, bought); });
}

void IngamePurchases::ConfirmRecharge(const PurchasableItemData &item, PriceType currency, bool isQuick,
                                      std::function<void()> bought) {
    if (std::exchange(mIsWaitingForResponse, true)) return;
    const auto origin = isQuick ? TransactionOrigin::InGameOutOfCharge : TransactionOrigin::Unknown;
    const BuyItemRequest request{item.ItemData.ItemId, item.ItemType, currency, origin};
    Object().Find<IngameRechargeManager>()->ReportSpentCharges([this, request, bought](bool isReported) {
        if (isReported) return SendBuyItemRequest(request, bought);
        mIsWaitingForResponse = false;
        mGameManager->IngameUIManager->ShowErrorMessageBox();
    });
}

void IngamePurchases::SendBuyItemRequest(const BuyItemRequest &request, std::function<void()> bought) {
    mGameManager->WebConnection->Post(Calls::BuyItem, request, this, [this, bought](const auto &result) {
        mIsWaitingForResponse = false;
        if (!result.Succeeded()) return mGameManager->IngameUIManager->ShowErrorMessageBox();
        for (const ItemBuyData &bought : result.Data.BuyData)
            for (UserItemData &owned :
                 mGameManager->GamePlayerManager->ThisPlayer()->VantikUserData->UserItems)
                if (owned.ItemData.ItemId == bought.ItemId && bought.MaxAmount)
                    owned.Amount = *bought.MaxAmount;
        Object().Find<IngameRechargeManager>()->UpdateEquipment();
        TellOfPurchase(*mGameManager->IngameUIManager, result.Data);
        bought();
    });
}

// ---- Money ----

void IngamePurchases::BuyOffer(const OfferData &offer, std::function<void()> bought) {
    const PriceType currency = offer.PriceType.value_or(PriceType::Chip);
    const int price = offer.Price.value_or(0);
    if (BalanceOf(currency) < price) {
        PaymentOriginData = PaymentOrigin::Shop;
        return ShowPaymentPanel(currency, price - BalanceOf(currency));
    }
    Ask("ID_BuyFor", "ID_DoYouWantoBuy", "ID_Buy", Goods::NameOf(offer), currency, price,
        [this, offer, bought] {
            if (std::exchange(mIsWaitingForResponse, true)) return;
            mGameManager->WebConnection->Post(
                Calls::BuyOffer, {offer.OfferId, TransactionOrigin::Shop}, this,
                [this, offer, bought](const auto &result) {
                    mIsWaitingForResponse = false;
                    if (!result.Succeeded()) return mGameManager->IngameUIManager->ShowErrorMessageBox();
                    if (!offer.OfferRewards.empty())
                        PaymentHelper::SendPurchaseChipEvents(World(), offer.OfferRewards.front().ChipAmount);
                    bought();
                });
        });
}

void IngamePurchases::RefillEnergy(int price, std::function<void()> bought) {
    if (BalanceOf(PriceType::Gold) < price)
        return ShowPaymentPanel(PriceType::Gold, price - BalanceOf(PriceType::Gold));
    if (std::exchange(mIsWaitingForResponse, true)) return;
    mGameManager->WebConnection->Post(Calls::BuyEnergy, {}, this, [this, bought](const auto &result) {
        mIsWaitingForResponse = false;
        if (!result.Succeeded()) return mGameManager->IngameUIManager->ShowErrorMessageBox();
        bought();
    });
}

bool IngamePurchases::IsShopOpen() const {
    return std::ranges::any_of(mPaymentPanels, [](const auto &panel) { return panel && panel->IsVisible; });
}
void IngamePurchases::ShowPaymentPanel(PriceType currency, int64_t missing) {
    Engine::Ref<IngamePaymentPanel> &panel = mPaymentPanels[currency == PriceType::Gold];
    if (!panel) {
        Engine::SceneObject &canvas = mGameManager->IngameUIManager->gameObject();
        const auto &layers = canvas.Children();
        const auto question =
            std::ranges::find(layers, &mGameManager->IngameUIManager->MessageBox->gameObject());
        const int belowQuestions = int(question - layers.begin());
        panel = MakePanel<IngamePaymentPanel>(canvas);
        panel->gameObject().SetSiblingIndex(belowQuestions);
        panel->SetUp(*mGameManager, currency);
    }
    panel->LightWhatIsEnough(missing);
    panel->ShowPanel();
}

} // namespace UI
} // namespace Ordova
