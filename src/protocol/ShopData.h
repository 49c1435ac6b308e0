#pragma once
#include "protocol/ItemBuyData.h"
#include <vector>

// Buying with chips and gold, and what may be bought.
namespace OrdovaService {

enum class TransactionOrigin { // where a purchase began
    Unknown = 1,
    Shop = 3,
    Offer = 4,
    InGamePlayerDetails = 5,
    Inventory = 6,
    Promotions = 11,
    LobbyChallengePanel = 17,
    InGameChallengePanel = 18,
    TournamentEntry = 25,
    TournamentSkipRound = 26,
    TournamentContinue = 27,
    AutoRecharge = 28,
    InGameOutOfCharge = 30,
    TournamentItemReward = 31
};

struct PurchasableItemData { // an item as it is sold to one player
    OrdovaService::ItemData ItemData;
    ItemTypeData ItemType;
    int ChipPrice = 0, GoldPrice = 0; // 0: not sold for this currency
    bool IsNewOnShop = false;
    bool Owned = false;
    std::optional<DateTime> ExpirationDate{}; // of the player's own
    std::optional<bool> IsAutoRecharge{};
    int CurrentAmount = 0; // charges left on the player's own
    bool IsRecharge = false;

    static void List(Engine::RecordFields &fields);
};

struct GetUserItemDataRequest {
    std::vector<ItemClassType> ItemClassTypeList;

    static void List(Engine::RecordFields &fields);
};
struct GetUserItemDataResponse {
    std::vector<PurchasableItemData> UserItems;

    static void List(Engine::RecordFields &fields);
};

struct BuyItemRequest { // also recharges one that the player has, or makes it last longer
    Guid ItemId = NoGuid;
    OrdovaService::ItemTypeData ItemTypeData;
    Ordova::PriceType PriceType = Ordova::PriceType::Chip;
    OrdovaService::TransactionOrigin TransactionOrigin = OrdovaService::TransactionOrigin::Unknown;

    static void List(Engine::RecordFields &fields);
};
struct BuyItemResponse : BaseTransactionResponse {
    std::vector<ItemBuyData> BuyData; // the bought one first
    Guid ItemId = NoGuid;
    Ordova::PriceType PriceType = Ordova::PriceType::Chip;
    int Price = 0;
    std::string TransactionId;

    static void List(Engine::RecordFields &fields);
};

struct BuyOfferRequest {
    std::string OfferId;
    OrdovaService::TransactionOrigin TransactionOrigin = OrdovaService::TransactionOrigin::Unknown;

    static void List(Engine::RecordFields &fields);
};
struct BuyOfferResponse : StarTransactionResponse {
    std::string Name, Description;

    static void List(Engine::RecordFields &fields);
};

struct BuyRankRequest { // ranks of the season, for gold
    int Amount = 0;

    static void List(Engine::RecordFields &fields);
};
struct PurchaseRankResponse : StarTransactionResponse {};

struct EnergyRefillRequirementsResponse {
    int RefillCost = 0; // gold

    static void List(Engine::RecordFields &fields);
};
struct BuyEnergyResponse : BaseTransactionResponse {
    int FinalEnergyCount = 0;

    static void List(Engine::RecordFields &fields);
};

struct EquipItemRequest {
    OrdovaService::ItemData ItemData;
    bool Equip = false; // false: take it off

    static void List(Engine::RecordFields &fields);
};
struct EquipItemResponse {
    OrdovaService::ItemData ItemData;
    bool IsEquipped = false;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
