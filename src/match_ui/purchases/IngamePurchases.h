#pragma once
#include "backend/ResponseResult.h"
#include "backend/contracts/OfferData.h"
#include "backend/contracts/ShopData.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include <functional>

namespace Ordova {
inline namespace UI {
class DetailedItemInfo;
class IngamePaymentPanel;

// Buying from inside a match: recharging what ran dry, energy for a higher score, and more chips or gold for
// it. Who can't pay gets to the money shop of the match. A component of the game manager's object.
class IngamePurchases : public VantikBehaviour {
public:
    OrdovaService::PaymentOrigin PaymentOriginData = OrdovaService::PaymentOrigin::InGameBuyItem;

    // Shows a thing that somebody plays with. What this player can recharge has its prices.
    void ShowItem(const OrdovaService::UserItemData &equippedItem, bool isThisPlayers);
    void OfferRecharge(const OrdovaService::Guid &itemId, bool isQuick); // isQuick: right where it ran dry

    // These call back once it is bought.
    void RechargeItemPopup(const OrdovaService::PurchasableItemData &item, PriceType currency, bool isQuick,
                           std::function<void()> bought);
    void BuyOffer(const OrdovaService::OfferData &offer, std::function<void()> bought);
    void RefillEnergy(int price, std::function<void()> bought); // for gold
    void ShowPaymentPanel(PriceType currency, int64_t missing);
    bool IsShopOpen() const;

    void OnCreate() override;

private:
    void Ask(const char *title, const char *question, const char *answer, const std::string &name,
             PriceType currency, int price, std::function<void()> buy);
    void ConfirmRecharge(const OrdovaService::PurchasableItemData &item, PriceType currency, bool isQuick,
                         std::function<void()> bought);
    void SendBuyItemRequest(const OrdovaService::BuyItemRequest &request, std::function<void()> bought);
    DetailedItemInfo &ItemInfo();
    int64_t BalanceOf(PriceType currency) const;

    Engine::Ref<V2VantikGameManager> mGameManager;
    Engine::Ref<DetailedItemInfo> mItemInfo;           // once it was needed, as the others
    Engine::Ref<IngamePaymentPanel> mPaymentPanels[2]; // by PriceType
    bool mIsWaitingForResponse = false;
};

} // namespace UI
} // namespace Ordova
