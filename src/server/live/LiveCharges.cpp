#include "server/live/LiveCharges.h"
#include <utility>

namespace OrdovaServer {

void LiveCharges::Read(const OrdovaNetwork::SessionItemData &items) {
    mWorn.clear();
    for (const auto &item : items.PlayerItems)
        if (item.Equipped && item.ShopItemType == OrdovaService::ShopItemType::Charged)
            mWorn.insert(item.ItemId);
}

void LiveCharges::Spend() {
    for (const std::string &item : mWorn) ++Spent[item];
}

OrdovaNetwork::ItemIdData LiveCharges::TakeNews(const OrdovaNetwork::ItemIdData &dry) {
    const auto known = std::exchange(mKnownDry, {dry.ItemIds.begin(), dry.ItemIds.end()});
    OrdovaNetwork::ItemIdData news;
    for (const std::string &item : dry.ItemIds)
        if (!known.count(item)) news.ItemIds.push_back(item);
    return news;
}

} // namespace OrdovaServer
