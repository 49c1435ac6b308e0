#pragma once
#include "backend/ResponseResult.h"
#include "backend/contracts/OfferData.h"
#include "backend/contracts/ShopData.h"
#include "foundation/VantikBehaviour.h"
#include "foundation/ui/PanelType.h"
#include <functional>

namespace Ordova {
class WebApiConnection;
inline namespace UI {
class PanelOwner;

// Buying with chips and gold in the lobby: asks, looks at the balance, pays, and shows what was bought. One
// for the lobby; its screens find it as World().Get<LobbyPurchases>().
//
// Who can't pay is led to the money shop, which says how much is missing. The question stays until the
// backend has answered, so that nothing is bought twice.
class LobbyPurchases : public VantikBehaviour {
public:
    using Item = OrdovaService::PurchasableItemData;
    using Origin = OrdovaService::TransactionOrigin;

    Engine::Event<> ItemBought; // and the player's record holds it
    OrdovaService::PaymentOrigin PaymentOriginData =
        OrdovaService::PaymentOrigin::Shop; // what led to the money shop

    // Buys an item, or fills it up, or makes it last longer. Asks for the currency first.
    void ShowBuyItemMessage(const Item &item, Origin origin, PanelType comingPanel);
    void BuyItem(const Item &item, PriceType currency, Origin origin, PanelType comingPanel);
    using OfferAnswer =
        std::function<void(const OrdovaService::ResponseResult<OrdovaService::BuyOfferResponse> &)>;
    void BuyOffer(const OrdovaService::OfferData &offer, Origin origin, OfferAnswer answered);
    // What shall pay whenever this item runs dry? Closing the question answers nothing.
    void ShowRechargeItemMessage(const Item &item, std::function<void(std::optional<PriceType>)> answered);

    void GoToMoneyShop(PriceType currency); // its own page
    // The money shop as a popup that says what is missing, and lights the package that is enough for the
    // price.
    void GoToNotEnoughCurrencyPopup(const std::string &text, PriceType currency, int64_t price);

    // Offers to recharge by a video what ran dry in a match. Each time that the player's record is fresh.
    void CheckRechargeableItems();

    void OnCreate() override;
    void OnStart() override; // what was paid for real, and didn't come yet
    void OnDestroy() override;

private:
    struct Words;
    void SayWhatIsMissing(const Item *item, const std::string &name, PriceType currency, int price);
    void Confirm(const OrdovaService::ItemData &item, const Words &words, const std::string &name,
                 PriceType currency, int price, std::function<void()> buy);
    void OnShopItemConfirmed(const Item &item, PriceType currency, Origin origin);
    int64_t BalanceOf(PriceType currency) const;

    Engine::Ref<PanelOwner> mOwner;
};

} // namespace UI
} // namespace Ordova
