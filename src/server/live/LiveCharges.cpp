#include "server/live/LiveCharges.h"

namespace OrdovaServer {

void LiveCharges::Read(const OrdovaNetwork::SessionItemData &items) {
    mLeft.clear();
    for (const auto &item : items.PlayerItems)
        if (item.Equipped && item.ShopItemType == OrdovaService::ShopItemType::Charged)
            mLeft[item.ItemId] = item.Amount;
}

bool LiveCharges::Spend() {
    bool isDry = false;
    for (auto &[item, left] : mLeft) {
        if (left < 1) continue;
        ++mSpent[item];
        isDry = --left == 0 || isDry;
    }
    return isDry;
}

} // namespace OrdovaServer
