#pragma once
#include "protocol/ItemBuyData.h"
#include <vector>

// What is sold for real money.
namespace OrdovaService {

enum class PaymentItemType { Shop = 0, Offer = 1 };
enum class PurchaseType { Consumable = 0, NonConsumable = 1, Subscription = 2 };
enum class PaymentOrigin : uint8_t { // the screen that led to a payment
    Shop = 0,
    ShopBuy = 1,
    ShopExtend = 2,
    InventoryExtend = 3,
    LobbyItemOffer = 5,
    InventoryRecharge = 8,
    LuckySpin = 31,
    PaymentOffer = 32,
    LobbyChallengeTicket = 33,
    InGameChallengeTicket = 34,
    TournamentSkipRound = 38,
    TournamentEntry = 39,
    HighLowPanel = 40,
    PromotionsPanel = 41,
    InGameOutOfChargePanel = 44,
    InGameRechargeItem = 45,
    OpenChestPanel = 47,
    InGameBuyItem = 48,
    PurchaseRank = 49,
    VIPPanel = 50
};

struct PaymentItemData { // a product of the store
    Guid Id = NoGuid;
    std::string Name;        // the store's id of it
    std::string Description; // text key
    std::string Url;         // of its picture
    int PriceAmount = 0;     // how much of this currency it gives
    Ordova::PriceType PriceType = Ordova::PriceType::Chip;
    std::string Price; // "4.99"
    OrdovaService::PaymentItemType PaymentItemType = OrdovaService::PaymentItemType::Shop;
    std::string Currency; // of the price: "EUR"
    OrdovaService::PurchaseType PurchaseType = OrdovaService::PurchaseType::Consumable;

    static void List(Engine::RecordFields &fields);
};

struct StoreReceipt { // what the store of this machine attests
    std::string Product, TransactionId;

    static void List(Engine::RecordFields &fields);
};
struct PurchaseItemRequest {            // asks the backend to check a payment and to hand over the goods
    std::string TransactionId, Receipt; // as the store gave them
    std::string Amount;                 // what was paid, a decimal number
    std::string Currency;

    static void List(Engine::RecordFields &fields);
};
struct PaymentApproveData {
    int GoldAmount = 0, ChipAmount = 0; // given
    Guid Id = NoGuid;                   // of the PaymentItemData

    static void List(Engine::RecordFields &fields);
};
struct V2PaymentBundleApproveData : PaymentApproveData {
    std::vector<ItemBuyData> GivenItems;

    static void List(Engine::RecordFields &fields);
};
struct V2PurchaseItemResponse {
    std::optional<OrdovaService::PaymentApproveData> PaymentApproveData; // of a currency pack
    std::optional<V2PaymentBundleApproveData> PaymentBundleApproveData;  // of an offer's bundle
    int64_t FinalChips = 0, FinalGold = 0;
    double ExchangeRate = 0, TotalPaymentMadeUSD = 0;
    bool Test = false; // no real money

    static void List(Engine::RecordFields &fields);
};

struct PaymentOriginRequest {
    std::optional<Guid> ShopDefinitionId; // always none
    OrdovaService::PaymentOrigin PaymentOrigin = OrdovaService::PaymentOrigin::Shop;

    static void List(Engine::RecordFields &fields);
};

struct PlayerSubscriptionInfoRequestModel { // as the store sees the VIP subscription
    std::string ProductId;
    DateTime PurchaseDate{}, CancelDate{}, ExpireDate{};
    std::string RemainingTime{}; // "days.hours:minutes:seconds"
    bool IsAutoRenewing = false, IsCancelled = false, IsExpired = false, IsFreeTrial = false,
         IsSubscribed = false;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
