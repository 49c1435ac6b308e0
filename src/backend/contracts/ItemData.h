#pragma once
#include "foundation/BackendTypes.h"
#include <chrono>
#include <optional>
#include <string>

// What a player can own: cues, accessories, boosters, tickets.
namespace OrdovaService {

using Guid = std::string; // 36 characters, lower case
inline const Guid NoGuid = "00000000-0000-0000-0000-000000000000";
using DateTime = std::chrono::system_clock::time_point; // UTC

enum class ItemRarityType { Undefined = 0, Common = 1, Uncommon = 2, Rare = 3, Epic = 4, Legendary = 5 };

struct ItemTypeData {
    OrdovaService::ShopItemType ShopItemType = OrdovaService::ShopItemType::Numerable;
    int ItemValue = 0;    // pieces of a Numerable item, full charges of a Charged one
    int ItemDuration = 0; // seconds that a Periodic item lasts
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
};

struct UserItemData { // one that somebody owns
    OrdovaService::ItemData ItemData;
    std::optional<DateTime> ExpireTime;
    int Amount = 0; // charges left, or pieces
    bool Equipped = false;
    std::optional<Ordova::PriceType> AutoRecharge; // the currency that pays for it

    bool IsDepleted(DateTime now = std::chrono::system_clock::now()) const; // can't be used any more
    bool Equals(const OrdovaService::ItemData &item) const; // is this the owned form of that item?
};

struct DivisionData {
    int DivisionId = 0; // from 1
    std::string DivisionName;
    double MinElo = 0, MaxElo = 0;
};

} // namespace OrdovaService
