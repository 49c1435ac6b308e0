#pragma once
#include "economy/MoneyShop.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "protocol/ShopData.h"
#include <functional>

namespace Ordova {
inline namespace UI {
class DetailedItemInfo;
class IngamePaymentPanel;

// Recharging what ran dry in a match, and the money shop there: what comes on top of Purchases. A component
// of the game manager's object.
class IngamePurchases : public VantikBehaviour, public MoneyShop {
public:
    IngamePurchases() : MoneyShop(OrdovaService::PaymentOrigin::InGameBuyItem) {}

    // Shows a thing that somebody plays with. What this player can recharge has its prices.
    void ShowItem(const OrdovaService::UserItemData &equippedItem, bool isThisPlayers);
    void OfferRecharge(const OrdovaService::Guid &itemId, bool isQuick); // isQuick: right where it ran dry
    void RechargeItemPopup(const OrdovaService::PurchasableItemData &item, PriceType currency, bool isQuick,
                           std::function<void()> bought);

    void GoToNotEnoughCurrencyPopup(const std::string &text, PriceType currency, int64_t price) override;
    bool IsShopOpen() const;

    void OnCreate() override;
    void OnDestroy() override;

private:
    void TakeCharges(const OrdovaService::BuyItemResponse &answer);
    DetailedItemInfo &ItemInfo();

    Engine::Ref<V2VantikGameManager> mGameManager;
    Engine::Ref<DetailedItemInfo> mItemInfo;           // once it was needed, as the others
    Engine::Ref<IngamePaymentPanel> mPaymentPanels[2]; // by PriceType
};

} // namespace UI
} // namespace Ordova
