#pragma once
#include "economy/MoneyShop.h"
#include "foundation/VantikBehaviour.h"
#include "foundation/ui/PanelType.h"
#include "protocol/ShopData.h"
#include <functional>
#include <map>

namespace Ordova {
class WebApiConnection;
inline namespace UI {
class PanelOwner;

// Buying things in the lobby, and its money shop: what comes on top of Purchases there. Its screens find it
// as World().Get<LobbyPurchases>().
class LobbyPurchases : public VantikBehaviour, public MoneyShop {
public:
    using Item = OrdovaService::PurchasableItemData;
    using Origin = OrdovaService::TransactionOrigin;

    Engine::Event<> ItemBought; // and the player's record holds it

    LobbyPurchases() : MoneyShop(OrdovaService::PaymentOrigin::Shop) {}

    // Buys an item, or fills it up, or makes it last longer, and shows it then. Asks for the currency first.
    void ShowBuyItemMessage(const Item &item, Origin origin, PanelType comingPanel);
    void BuyItem(const Item &item, PriceType currency, Origin origin, PanelType comingPanel);
    // What shall pay whenever this item runs dry? Closing the question answers nothing.
    void ShowRechargeItemMessage(const Item &item, std::function<void(std::optional<PriceType>)> answered);

    void GoToMoneyShop(PriceType currency); // its own page
    void SayThatItIsPaid();                 // for what isn't shown as a reward
    void GoToNotEnoughCurrencyPopup(const std::string &text, PriceType currency, int64_t price) override;

    // Offers to recharge by a video what ran dry in a match, once all popups that wait have been closed. Each
    // time that the player's record is fresh.
    void CheckRechargeableItems();

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void TakeWhatIsPaid(); // for real, and didn't come yet
    void ShowWhatCame(const Item &item);
    Engine::Routine OfferRecharge(std::map<OrdovaService::Guid, int> charges); // that a video gives, by item

    Engine::Ref<PanelOwner> mOwner;
};

} // namespace UI
} // namespace Ordova
