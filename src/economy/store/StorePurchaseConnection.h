#pragma once
#include "backend/RootService.h"
#include "economy/store/StoreClient.h"
#include "protocol/PaymentData.h"
#include "protocol/RewardData.h"
#include <functional>
#include <set>

namespace Ordova {
inline namespace UI {
class PanelOwner;
}

struct V2PaymentResult {
    OrdovaService::PaymentItemData PaymentItem;
    OrdovaService::V2PurchaseItemResponse Data; // the backend's answer, once it is booked
    std::string TransactionId;
    std::string Error;   // why there is nothing; empty: it is delivered
    bool IsPaid = false; // and may still be on its way

    std::vector<OrdovaService::ItemDetailData> Received() const; // with what the backend added to the package
};

// Sells for real money: the store takes the payment, the backend looks at it and delivers. Only then does the
// store hear that all is well. Whatever is paid and not booked is sent again by the lobby, so that nothing
// gets lost and nothing counts twice.
//
//     World().Get<StorePurchaseConnection>().Pay(package, *mOwner, this, [this](const V2PaymentResult
//     &result) {
//         if (result.Error.empty()) ShowGold(result.Data);
//     });
class StorePurchaseConnection : public RootService<StorePurchaseConnection> {
public:
    using PaymentDelegate = std::function<void(const V2PaymentResult &)>;

    Engine::Event<> Booked; // one payment: the backend can be reached

    // One purchase at a time. Says at that place, in words, why there is nothing, unless the player changed
    // his mind; then calls the caller, once, unless he is gone.
    void Pay(const OrdovaService::PaymentItemData &item, PanelOwner &place,
             Engine::Ref<Engine::Component> caller, PaymentDelegate ended);
    // What this player has paid for and didn't get: calls for each that comes now. The backend hears how his
    // subscriptions stand, too.
    void SendUnconfirmed(Engine::Ref<Engine::Component> caller, PaymentDelegate delivered);

private:
    void SendPurchaseItemRequest(const StoreClient::Purchase &purchase, PaymentDelegate answered);
    const OrdovaService::PaymentItemData *FindItem(const std::string &product) const;

    bool mIsBuying = false;
    Engine::Ref<Engine::Component> mSubscriptionsToldIn; // once in each lobby
    std::set<std::string> mUnderWay;                     // transactions, each behind the token of its login
};

} // namespace Ordova
