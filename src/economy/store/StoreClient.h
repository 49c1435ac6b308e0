#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace Engine {
class RecordFields;
}
namespace OrdovaService {
struct PaymentItemData;
struct PlayerSubscriptionInfoRequestModel;
} // namespace OrdovaService

namespace Ordova {
enum class PaymentProvider : uint8_t { Google = 1, Apple = 4 };

// The platform's store, which takes real money. Only StorePurchaseConnection asks it.
class StoreClient {
public:
    struct Purchase { // paid
        std::string Product, TransactionId, Receipt;
        std::string Price, Currency; // "4.49", "EUR"
        std::string UserId;          // of the account that it was bought for

        static void List(Engine::RecordFields &fields);
    };
    // By the player, and before he could pay: no failures that he has to hear of.
    static constexpr const char *Cancelled = "UserCancelled", *Aborted = "RequestAborted";

    virtual ~StoreClient() = default;
    virtual bool IsAvailable() const = 0;
    virtual PaymentProvider Provider() const = 0; // whose store it is: the backend checks each elsewhere
    // The VIP subscriptions that the player has or had, as the store sees them.
    virtual std::vector<OrdovaService::PlayerSubscriptionInfoRequestModel> Subscriptions() const = 0;
    // Answers once, in a later frame: with a purchase, or with the reason why there is none.
    using Answer = std::function<void(const Purchase *purchase, const std::string &failure)>;
    virtual void Buy(const OrdovaService::PaymentItemData &product, const std::string &userId,
                     Answer answer) = 0;
    // The store hands a purchase over again and again, until it hears that the goods were delivered.
    virtual std::vector<Purchase> Unconfirmed() const = 0;
    virtual void Confirm(const std::string &transactionId) = 0;
};

} // namespace Ordova
