#include "server/live/LiveCharges.h"
#include <gtest/gtest.h>

using namespace OrdovaServer;

// Only what is booked can be recharged by itself, also if it was empty from the start.
TEST(LiveCharges, WhatIsEmptyIsBookedOnce) {
    for (const int amount : {0, 1}) {
        OrdovaNetwork::SessionItemData items;
        auto &cue = items.PlayerItems.emplace_back();
        cue.ItemId = "cue";
        cue.Equipped = true;
        cue.ShopItemType = OrdovaService::ShopItemType::Charged;
        cue.Amount = amount;
        LiveCharges charges;
        charges.Read(items);
        EXPECT_TRUE(charges.Spend());
        EXPECT_EQ(charges.TakeSpent(), (std::map<std::string, int>{{"cue", 1}}));
        EXPECT_FALSE(charges.Spend());
        EXPECT_TRUE(charges.TakeSpent().empty());
    }
}
