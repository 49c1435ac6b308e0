/*
 * Lists the fields of catalogue items and owned ones, and answers questions about them from their
 * class, kind, expiry and charges.
 */
#include "protocol/ItemData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

// Relies on the order of ItemClassType: a class placed between CueStick and Watch counts as
// equipable.
bool ItemData::IsEquipable() const {
    return ItemClass >= ItemClassType::CueStick && ItemClass <= ItemClassType::Watch;
}

bool UserItemData::IsDepleted(DateTime now) const {
    switch (ItemData.ItemType.ShopItemType) {
    // Without an ExpireTime it doesn't run out, and at the very moment of expiry it still counts
    // as usable.
    case ShopItemType::Periodic: return ExpireTime && *ExpireTime < now;
    case ShopItemType::Charged: return Amount < 1;
    case ShopItemType::Permanent: return false;
    default: return true;
    }
}

// The id alone isn't enough: a Periodic and a Permanent form with the same id are different.
bool UserItemData::Equals(const OrdovaService::ItemData &item) const {
    return item.ItemId == ItemData.ItemId && item.ItemType.ShopItemType == ItemData.ItemType.ShopItemType;
}

void ItemTypeData::List(Engine::RecordFields &fields) {
    using R = ItemTypeData;
    fields.Add<&R::ShopItemType, &R::ItemValue, &R::ItemDuration>();
}

void ItemData::List(Engine::RecordFields &fields) {
    using R = ItemData;
    fields.Add<&R::ItemId, &R::ItemClass, &R::Name, &R::Description, &R::Power, &R::Spin, &R::Helper,
               &R::Time, &R::XPBoost, &R::ImageName, &R::ItemType, &R::ItemRarity>();
}

void UserItemData::List(Engine::RecordFields &fields) {
    using R = UserItemData;
    fields.Add<&R::ItemData, &R::ExpireTime, &R::Amount, &R::Equipped, &R::AutoRecharge>();
}

} // namespace OrdovaService
