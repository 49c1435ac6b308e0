#include "server/live/LiveCharges.h"
#include <gtest/gtest.h>

using namespace OrdovaServer;

// What is empty is told again with each shot, as it may recharge itself by now; its player hears of it once,
// and again when it was full meanwhile.
TEST(LiveCharges, TellOnceWhatRanDry) {
    OrdovaNetwork::SessionItemData items;
    for (const bool isWorn : {true, false}) {
        auto &cue = items.PlayerItems.emplace_back();
        cue.ItemId = isWorn ? "worn" : "left at home";
        cue.Equipped = isWorn;
        cue.ShopItemType = OrdovaService::ShopItemType::Charged;
    }
    LiveCharges charges;
    charges.Read(items);
    charges.Spend();
    charges.Spend();
    EXPECT_EQ(charges.Spent, (std::map<std::string, int>{{"worn", 2}}));

    const OrdovaNetwork::ItemIdData dry{{"worn"}}, none;
    EXPECT_EQ(charges.TakeNews(dry).ItemIds.size(), 1u);
    EXPECT_TRUE(charges.TakeNews(dry).ItemIds.empty());
    EXPECT_TRUE(charges.TakeNews(none).ItemIds.empty());
    EXPECT_EQ(charges.TakeNews(dry).ItemIds.size(), 1u);
}
