#include "economy/store/StorePurchaseConnection.h"
#include "backend/WebApiConnection.h"
#include "economy/PaymentHelper.h"
#include "foundation/Localization.h"
#include "foundation/ui/PanelOwner.h"
#include "outside_services/SocialNetwork.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include <algorithm>
#include <utility>

namespace Ordova {
using namespace OrdovaService;

std::vector<ItemDetailData> V2PaymentResult::Received() const {
    const auto given =
        Data.PaymentApproveData.value_or(PaymentApproveData{.GoldAmount = PaymentItem.PriceAmount});
    std::vector<ItemDetailData> received;
    if (given.GoldAmount) received.push_back({.GoldAmount = given.GoldAmount});
    if (given.ChipAmount) received.push_back({.ChipAmount = given.ChipAmount});
    return received;
}

static void SayWhyNothingCame(PanelOwner &place, const V2PaymentResult &result) {
    if (result.Error.empty() || result.Error == StoreClient::Cancelled ||
        result.Error == StoreClient::Aborted)
        return;
    const auto say = [](const char *key) { return Localization::Localize(key); };
    place.ShowMessageBox(
        {.Title = say(result.IsPaid ? "ID_PaymentOnItsWay" : "ID_PaymentFailed"),
         .Description = say(result.IsPaid ? "ID_PaymentOnItsWayInfo" : "ID_PaymentFailedInfo"),
         .Buttons = {{say("ID_Ok")}}});
}

void StorePurchaseConnection::Pay(const PaymentItemData &item, PanelOwner &place,
                                  Engine::Ref<Engine::Component> caller, PaymentDelegate ended) {
    auto &store = World().Get<StoreClient>();
    if (mIsBuying) return;
    if (!store.IsAvailable()) {
        place.ShowMessageBox({.Title = Localization::Localize("ID_Error"),
                              .Description = Localization::Localize("ID_AddGoogleAccountToDevice"),
                              .Buttons = {{Localization::Localize("ID_Ok")}}});
        return;
    }
    mIsBuying = true;
    const Engine::Ref<PanelOwner> there = &place;
    const auto end = [item, there, caller, ended = std::move(ended)](V2PaymentResult result) {
        result.PaymentItem = item;
        if (there) SayWhyNothingCame(*there, result);
        if (caller) ended(result);
    };
    const std::string &userId = Object().Find<WebApiConnection>()->PlayerData->UserData->UserId;
    store.Buy(item, userId, [this, end](const StoreClient::Purchase *purchase, const std::string &failure) {
        mIsBuying = false;
        if (purchase) return SendPurchaseItemRequest(*purchase, end);
        V2PaymentResult result;
        result.Error = failure;
        if (auto *network = World().Try<SocialNetwork>(); network && network->CurrentSession())
            network->LogEvent("TransactionFailed");
        end(result);
    });
}

const PaymentItemData *StorePurchaseConnection::FindItem(const std::string &product) const {
    const auto &items = Object().Find<WebApiConnection>()->PlayerData->GameData->PaymentItems;
    const auto found = std::ranges::find(items, product, &PaymentItemData::Name);
    return found == items.end() ? nullptr : &*found;
}

void StorePurchaseConnection::SendPurchaseItemRequest(const StoreClient::Purchase &purchase,
                                                      PaymentDelegate answered) {
    const std::string underWay = World().Get<RequestPipeline>().Token + purchase.TransactionId;
    if (!mUnderWay.insert(underWay).second) return;
    const PaymentItemData *item = FindItem(purchase.Product);
    const bool isSubscription = item && item->PurchaseType == PurchaseType::Subscription;
    auto &connection = *Object().Find<WebApiConnection>();
    const PurchaseItemRequest request{purchase.TransactionId, purchase.Receipt, purchase.Price,
                                      purchase.Currency};
    const bool isApple = World().Get<StoreClient>().Provider() == PaymentProvider::Apple;
    const auto &call = isApple          ? Calls::PayWithApple
                       : isSubscription ? Calls::SubscribeWithGoogle
                                        : Calls::PayWithGoogle;
    connection.Post(call, request, this,
                    [this, &connection, isSubscription, underWay, id = purchase.TransactionId,
                     product = purchase.Product, answered](const auto &answer) {
                        mUnderWay.erase(underWay);
                        V2PaymentResult result;
                        result.TransactionId = id;
                        result.IsPaid = true;
                        if (answer.Succeeded()) {
                            World().Get<StoreClient>().Confirm(id);
                            result.Data = answer.Data;
                            PlayerData &player = *connection.PlayerData;
                            player.LoginData->PayingUser = true;
                            if (isSubscription) {
                                player.UserData->IsVipPlayer = true;
                                connection.UpdateUserEnergy(player.EnergyCapacity());
                            }
                            const PaymentItemData *bought = FindItem(product);
                            if (bought && !player.UserData->PaymentTestUser)
                                PaymentHelper::SendAdjustRevenueEvent(World(), *bought, id);
                        } else
                            result.Error = "not booked";
                        answered(result);
                        if (answer.Succeeded()) Booked();
                    });
}

void StorePurchaseConnection::SendUnconfirmed(Engine::Ref<Engine::Component> caller,
                                              PaymentDelegate delivered) {
    if (WebApiConnection::IsOfflineModeEnabled || mIsBuying)
        return; // what the store keeps may not be paid yet
    auto &connection = *Object().Find<WebApiConnection>();
    const std::string &userId = connection.PlayerData->UserData->UserId;
    if (std::exchange(mSubscriptionsToldIn, caller) != caller)
        for (const auto &subscription : World().Get<StoreClient>().Subscriptions())
            connection.Post(Calls::UpdateSubscription, subscription);
    for (const StoreClient::Purchase &purchase : World().Get<StoreClient>().Unconfirmed())
        if (purchase.UserId == userId)
            SendPurchaseItemRequest(purchase, [this, caller, delivered, purchase](V2PaymentResult result) {
                const PaymentItemData *item = FindItem(purchase.Product);
                if (!result.Error.empty() || !item) return;
                result.PaymentItem = *item;
                if (caller) delivered(result);
            });
}

} // namespace Ordova
