#pragma once
#include "foundation/BackendTypes.h"
#include "protocol/Basics.h"
#include <optional>

// What a player can own: cues, accessories, boosters, tickets.
namespace OrdovaService {

enum class ItemRarityType { Undefined = 0, Common = 1, Uncommon = 2, Rare = 3, Epic = 4, Legendary = 5 };

struct ItemTypeData {
    OrdovaService::ShopItemType ShopItemType = OrdovaService::ShopItemType::Numerable;
    int ItemValue = 0;    // pieces of a Numerable item, full charges of a Charged one
    int ItemDuration = 0; // seconds that a Periodic item lasts

    static void List(Engine::RecordFields &fields);
};

struct ItemData { // of the catalogue
    Guid ItemId = NoGuid;
    ItemClassType ItemClass = ItemClassType::CueStick;
    std::string Name;                              // internal
    std::string Description;                       // text key of the title
    int Power = 0, Spin = 0, Helper = 0, Time = 0; // statistics; shown divided by ten
    int XPBoost = 0;
    std::string ImageName;
    ItemTypeData ItemType;
    ItemRarityType ItemRarity = ItemRarityType::Undefined;

    bool IsEquipable() const; // cues, and what is worn
    static void List(Engine::RecordFields &fields);
};

struct UserItemData { // one that somebody owns
    OrdovaService::ItemData ItemData;
    std::optional<DateTime> ExpireTime;
    int Amount = 0; // charges left, or pieces
    bool Equipped = false;
    std::optional<Ordova::PriceType> AutoRecharge; // the currency that pays for it

    bool IsDepleted(DateTime now = std::chrono::system_clock::now()) const; // can't be used any more
    bool Equals(const OrdovaService::ItemData &item) const; // is this the owned form of that item?
    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
