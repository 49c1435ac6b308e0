#include "server/live/LiveCharges.h"
#include <algorithm>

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
        if (left < 1 && mKnownDry.count(item)) continue;
        ++mSpent[item]; // one that was empty tells so
        left = std::max(left - 1, 0);
        if (left > 0) continue;
        mKnownDry.insert(item);
        isDry = true;
    }
    return isDry;
}

} // namespace OrdovaServer
