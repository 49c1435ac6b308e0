#include "backend/contracts/ItemData.h"

namespace OrdovaService {

bool UserItemData::IsDepleted(DateTime now) const {
    switch (ItemData.ItemType.ShopItemType) {
    case ShopItemType::Periodic: return ExpireTime && *ExpireTime < now;
    case ShopItemType::Charged: return Amount < 1;
    case ShopItemType::Permanent: return false;
    default: return true;
    }
}

bool UserItemData::Equals(const OrdovaService::ItemData &item) const {
    return item.ItemId == ItemData.ItemId && item.ItemType.ShopItemType == ItemData.ItemType.ShopItemType;
}

} // namespace OrdovaService
