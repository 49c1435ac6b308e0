/*
 * Sends shop calls as a player and checks both the answers and the account that is read back
 * afterwards. The fixture fills a small catalogue and gives the player a known purse, so the
 * expected sums follow from its figures. Time and chance belong to the test world: tests move
 * World.Time forward by hand and replace World.Draw to decide what a chest gives. Calls that carry
 * the same request id stand for one request sent again, which must not be paid or carried out
 * twice.
 */
#include "protocol/ChargeData.h"
#include "protocol/ChestData.h"
#include "protocol/ClaimedRewardData.h"
#include "protocol/GameData.h"
#include "protocol/OfferData.h"
#include "protocol/PaymentData.h"
#include "protocol/ShopData.h"
#include "server/Goods.h"
#include "support/TestPlayer.h"
#include <algorithm>

using namespace OrdovaServer;
using namespace OrdovaService;
using Ordova::PriceType;
using std::chrono::days;
using std::chrono::minutes;

namespace {

struct Shop : testing::Test {
    TestServerWorld World;
    TestPlayer Player{World};

    // A catalogue of its own, so that new prices change no test.
    static Ware Make(const char *name, ItemClassType itemClass, ItemTypeData type, int chips, int gold) {
        Ware ware;
        // The id follows from the name, so "Oak" gets "Oak id". Tests write such ids out, so a
        // change here has to be made there too.
        ware.Item.ItemId = std::string(name) + " id";
        ware.Item.Name = name;
        ware.Item.ItemClass = itemClass;
        ware.Item.ItemType = type;
        // A price of 0 means that the ware can't be bought in that currency, and 0 in both that it
        // isn't for sale.
        ware.ChipPrice = chips;
        ware.GoldPrice = gold;
        return ware;
    }
    Shop() {
        using enum ItemClassType;
        using enum ShopItemType;
        // In a type, the second value counts uses and the third seconds: Oak has 50 charges and
        // the Glove lasts an hour. The last two figures of a ware are its prices in chips and in
        // gold.
        World.Catalogue.Wares = {
            Make("Starter", CueStick, {Permanent}, 0, 0), Make("Oak", CueStick, {Charged, 50}, 1000, 0),
            Make("Glove", Glove, {Periodic, 0, 3600}, 100, 0), Make("Watch", Watch, {Permanent}, 0, 10),
            Make("Chest", Chest, {Numerable, 1}, 0, 5)};
        Of("Oak").ChipRecharge = 60;
        // Has to come after the wares, because Of looks the watch up among them.
        World.Catalogue.Chests = {
            {"Chest id", {{{.ItemData = Of("Watch").Item}, 1}, {{.ChipAmount = 500}, 1}}}};
        // The sums in the tests start from these 2000 chips and 100 gold. The worn cue matters
        // too: a cue bought later is not put on by itself.
        Player.Change([&](Account &account) {
            account.User.UserItems = {Owned(Of("Starter").Item, World.Time)};
            account.User.UserItems[0].Equipped = true;
            account.User.Chips = 2000;
            account.User.Gold = 100;
        });
    }
    // Gives a reference into the catalogue, so tests can change a ware in place. The name must
    // exist there, as the result of the search is not checked.
    Ware &Of(const std::string &name) {
        return *std::ranges::find(World.Catalogue.Wares, name, [](const Ware &w) { return w.Item.Name; });
    }
    auto Buy(const char *name, PriceType currency = PriceType::Chip, const std::string &id = "") {
        return Player.Ask(Calls::BuyItem, {Of(name).Item.ItemId, {}, currency}, id);
    }
    // Reads the account anew and returns a copy, so a result kept from before a call does not show
    // what the call changed. Reading also uses up the notice of expired items.
    std::optional<UserItemData> Item(const std::string &name) {
        for (const UserItemData &item : Player.Data().UserItems)
            if (item.ItemData.Name == name) return item;
        return {};
    }
    auto Spend(int count) {
        return Player.Ask(Calls::SetChargeAmount, {{{"Oak id", count}}, {}, Player.UserId, ""});
    }
};

} // namespace

TEST_F(Shop, WhatIsBoughtIsPaidExactlyOnce) {
    const auto first = Buy("Oak", PriceType::Chip, "request");
    ASSERT_TRUE(first.Succeeded());
    EXPECT_EQ(first.Data.FinalChips, 1000);
    // The repeated id brings back the first transaction, even though a new purchase would be
    // refused, as the next line shows.
    EXPECT_EQ(Buy("Oak", PriceType::Chip, "request").Data.TransactionId, first.Data.TransactionId)
        << "the answer got lost";
    EXPECT_EQ(Buy("Oak").Status, ResponseCode::NotAllowed) << "a second window: its charges are full";
    // Paid once: 2000 - 1000. Neither the repeat nor the refusal took chips.
    EXPECT_EQ(Player.Data().Chips, 1000);
    EXPECT_EQ(Item("Oak")->Amount, 50);
    EXPECT_FALSE(Item("Oak")->Equipped) << "he had a cue";

    EXPECT_EQ(Buy("Watch").Status, ResponseCode::NotAllowed) << "not for chips";
    EXPECT_TRUE(Buy("Watch", PriceType::Gold).Succeeded());
    EXPECT_TRUE(Item("Watch")->Equipped) << "his first";
    EXPECT_EQ(Buy("Watch", PriceType::Gold).Status, ResponseCode::NotAllowed) << "he has it for good";
    EXPECT_EQ(Buy("Starter").Status, ResponseCode::NotAllowed) << "not for sale";

    // One chip less than the glove costs.
    Player.Change([](Account &account) { account.User.Chips = 99; });
    EXPECT_EQ(Buy("Glove").Status, ResponseCode::InsufficientChip);
    EXPECT_FALSE(Item("Glove"));
}

TEST_F(Shop, ShowsWhatIsOwnedAndThenWhatIsForSale) {
    // Puts names, ownership and chip prices into one string, so that a single comparison also
    // checks the order.
    const auto list = [&] {
        std::string text;
        using enum ItemClassType;
        for (const auto &entry : Player.Ask(Calls::GetUserItems, {{CueStick, Watch, Chest}}).Data.UserItems)
            text += entry.ItemData.Name + (entry.Owned ? "! " : " ") + std::to_string(entry.ChipPrice) + " ";
        return text;
    };
    EXPECT_EQ(list(), "Starter! 0 Oak 1000 Watch 0 Chest 0 ");
    Buy("Oak");
    Buy("Chest", PriceType::Gold);
    // What is owned comes first. Oak now shows its recharge price of 60 instead of 1000, and the
    // chest appears twice, once as owned and once for sale.
    EXPECT_EQ(list(), "Starter! 0 Oak! 60 Chest! 0 Watch 0 Chest 0 ") << "of chests there can be more";
}

TEST_F(Shop, OneThingOfAClassIsWorn) {
    Buy("Oak");
    Buy("Glove");
    // Sends the catalogue's item, so it can also ask for something the player doesn't own.
    const auto equip = [&](const char *name, bool on) {
        return Player.Ask(Calls::EquipItem, {Of(name).Item, on}).Status;
    };
    EXPECT_EQ(equip("Oak", true), ResponseCode::Success);
    EXPECT_TRUE(Item("Oak")->Equipped && !Item("Starter")->Equipped);
    // A cue can be replaced by another but not just taken off, while a glove can.
    EXPECT_EQ(equip("Oak", false), ResponseCode::NotAllowed) << "no cue would be left";
    EXPECT_EQ(equip("Glove", false), ResponseCode::Success);
    EXPECT_FALSE(Item("Glove")->Equipped);
    EXPECT_EQ(equip("Watch", true), ResponseCode::ItemNotFound);
}

TEST_F(Shop, ChargesRunDownAndAreFilledUpAsChosen) {
    Buy("Oak");
    EXPECT_TRUE(Spend(49).Data.P1ChargeFailedItems.empty());
    EXPECT_EQ(Item("Oak")->Amount, 1);
    // One charge is left after 50 - 49, too few for 5, so the cue is reported as failed.
    EXPECT_EQ(Spend(5).Data.P1ChargeFailedItems, std::vector<Guid>{"Oak id"});
    EXPECT_EQ(Buy("Oak").Data.Price, 60);
    EXPECT_EQ(Item("Oak")->Amount, 50);

    ASSERT_TRUE(Player.Ask(Calls::SetAutoRecharge, {{{"Oak id", PriceType::Chip}}}).Succeeded());
    // Uses up the full 50, and the refill is paid within the same call: the answer already holds
    // the new balance of 880.
    const auto answer = Spend(50).Data;
    ASSERT_EQ(answer.P1AutoRechargedItems.size(), 1u);
    EXPECT_EQ(answer.FinalChips, 2000 - 1000 - 60 - 60);
    EXPECT_EQ(Item("Oak")->Amount, 50);
    // One chip short of the recharge price. The refill then fails as a whole and the 59 chips
    // stay.
    Player.Change([](Account &account) { account.User.Chips = 59; });
    EXPECT_EQ(Spend(50).Data.P1ChargeFailedItems.size(), 1u) << "he can't pay";
    EXPECT_EQ(Player.Data().Chips, 59);
    EXPECT_EQ(Player.Ask(Calls::SetAutoRecharge, {{{"Oak id", PriceType::Star}}}).Status,
              ResponseCode::NotAllowed);

    // The owned cue was bought with 50 charges. A refill goes by the catalogue of the moment, so
    // it ends at 80, and exactly 60 chips are enough.
    Of("Oak").Item.ItemType.ItemValue = 80; // an operator found 50 too few
    Player.Change([](Account &account) { account.User.Chips = 60; });
    EXPECT_TRUE(Buy("Oak").Succeeded());
    EXPECT_EQ(Item("Oak")->Amount, 80);
}

TEST_F(Shop, WhatLastsForAWhileIsExtendedAndExpires) {
    Buy("Glove");
    World.Time += minutes(30);
    // Adds a full hour to what is left: bought at minute 0 and again at 30, the glove lasts until
    // minute 120. It is still there at 119 and gone at 121.
    Buy("Glove");
    World.Time += minutes(89);
    EXPECT_TRUE(Item("Glove"));
    World.Time += minutes(2);
    // This must be the first read after the expiry and has to be kept, because the notice is given
    // once. Calling Item before it would use the notice up.
    const UserData told = Player.Data();
    ASSERT_EQ(told.ExpiredItemList.size(), 1u);
    EXPECT_EQ(told.ExpiredItemList[0].ItemData->Name, "Glove");
    EXPECT_FALSE(Item("Glove"));
    EXPECT_TRUE(Player.Data().ExpiredItemList.empty()) << "told twice";
}

TEST_F(Shop, AChestGivesOneOfItsThings) {
    EXPECT_EQ(Player.Ask(Calls::OpenChest, "Chest id").Status, ResponseCode::ItemNotFound);
    for (int i = 0; i < 3; ++i) Buy("Chest", PriceType::Gold);
    // Picks the first of the things that can still come out, so the outcome changes only with what
    // the player owns.
    World.Draw = [](int) { return 0; };
    const auto open = [&](const char *id) { return Player.Ask(Calls::OpenChest, "Chest id", id).Data; };
    EXPECT_EQ(open("one").ItemDetailData.at(0).ItemData->Name, "Watch");
    // Still 2 of 3 left, so the repeat opened no second chest.
    EXPECT_EQ(open("one").RemainderItem, 2) << "the same request";
    const auto second = open("two");
    EXPECT_EQ(second.ItemDetailData.at(0).ChipAmount, 500) << "he has the watch for good";
    // The chests were paid in gold, so the chips are 2000 + 500.
    EXPECT_EQ(second.FinalChips, 2500);
    open("three");
    // With the last chest opened the entry is gone, not kept with an amount of 0.
    EXPECT_FALSE(Item("Chest"));
}

TEST_F(Shop, AThingForGoodTakesThePlaceOfTheSameOneForAWhile) {
    ItemData forAWeek = Of("Watch").Item;
    forAWeek.ItemType = {ShopItemType::Periodic, 0, 7 * 24 * 3600};
    // Gives the watch directly, without a purchase, so none of the shop's checks on buying apply.
    const auto win = [&] {
        World.Do([&](Visit &visit) { Give(visit, visit.PlayerById(Player.UserId), forAWeek); });
    };
    const auto watches = [&] {
        return std::ranges::count(Player.Data().UserItems, ItemClassType::Watch,
                                  [](const UserItemData &item) { return item.ItemData.ItemClass; });
    };
    const auto isOffered = [&] {
        return std::ranges::count(Player.Ask(Calls::GetUserItems, {{ItemClassType::Watch}}).Data.UserItems,
                                  false, &PurchasableItemData::Owned) > 0;
    };
    win();
    // Having the watch for a week does not keep the permanent one from being sold.
    EXPECT_TRUE(isOffered());
    ASSERT_TRUE(Buy("Watch", PriceType::Gold).Succeeded());
    EXPECT_FALSE(isOffered());
    // Now the other way round: a week's watch won on top of the permanent one adds no second
    // entry.
    win();
    EXPECT_EQ(watches(), 1);
    // Past the seven days, so a watch that had stayed temporary would be gone by now.
    World.Time += days(8);
    EXPECT_EQ(watches(), 1);
    EXPECT_TRUE(Item("Watch")->Equipped) << "he still wears it";
}

TEST_F(Shop, AChestHoldsNothingThatHeHas) {
    // These are added to the watch and the chips already in the chest, which is why the watch is
    // listed twice at first.
    for (const char *name : {"Watch", "Oak", "Glove"})
        World.Catalogue.Chests["Chest id"].push_back({{.ItemData = Of(name).Item}, 1});
    const auto inside = [&] {
        std::string names;
        for (const ChestItemData &item : Player.Ask(Calls::GetChestInfo, "Chest id").Data.ChestItemList)
            names += item.ItemDetails[0].ItemData ? item.ItemDetails[0].ItemData->Name + " " : "chips ";
        return names;
    };
    EXPECT_EQ(inside(), "Watch chips Watch Oak Glove ");
    Buy("Oak");
    Buy("Glove");
    // Oak drops out because its charges are full.
    EXPECT_EQ(inside(), "Watch chips Watch Glove ") << "the glove would last longer";
    Buy("Watch", PriceType::Gold);
    EXPECT_EQ(inside(), "chips Glove ");
    for (int draw = 0; draw < 2; ++draw) {
        // The argument is the number of things left to draw from, here the chips and the glove.
        // The draw is captured by value because World keeps the function after this round of the
        // loop.
        World.Draw = [draw](int below) {
            EXPECT_EQ(below, 2) << "nothing else can come out";
            return draw;
        };
        Buy("Chest", PriceType::Gold);
        const auto reward = Player.Ask(Calls::OpenChest, "Chest id").Data.ItemDetailData.at(0);
        EXPECT_EQ(reward.ItemData ? reward.ItemData->Name : "chips", draw ? "Glove" : "chips");
    }
}

TEST_F(Shop, APaymentCountsOnce) {
    PaymentItemData gold, vip;
    gold.Name = "gold";
    gold.PriceAmount = 500;
    gold.PriceType = PriceType::Gold;
    vip.Name = "vip";
    vip.PurchaseType = PurchaseType::Subscription;
    World.Catalogue.PaymentItems = {gold, vip};
    World.Catalogue.SubscriptionDays = {{"vip", 7}};
    const auto pay = [&](TestPlayer &player, const char *product, const char *transaction) {
        return player.Ask(
            Calls::PayWithGoogle,
            {transaction, Engine::WriteJson(StoreReceipt{product, transaction}), "4.49", "EUR"});
    };
    EXPECT_EQ(pay(Player, "gold", "one").Data.FinalGold, 600);
    // The same transaction again: the total stays at 100 + 500.
    EXPECT_EQ(pay(Player, "gold", "one").Data.FinalGold, 600) << "sent again at the next start";
    TestPlayer other(World);
    // Transactions are remembered across players, so a receipt used by one can't be used by
    // another.
    EXPECT_EQ(pay(other, "gold", "one").Status, ResponseCode::NotAllowed);
    EXPECT_EQ(pay(Player, "silver", "two").Status, ResponseCode::NotAllowed);

    // A subscription: more energy, and a bonus each day.
    ASSERT_TRUE(pay(Player, "vip", "three").Succeeded());
    EXPECT_EQ(Player.Data().EnergyCount, 10);
    const auto claim = [&](const Guid &id) { return Player.Ask(Calls::ClaimVipBonus, {id}).Status; };
    const Guid first = Player.Ask(Calls::GetVipBonus, {}).Data.PlayerRewardId;
    EXPECT_EQ(claim(first), ResponseCode::Success);
    EXPECT_EQ(claim(first), ResponseCode::RewardAlreadyClaimed);
    // A claim makes way for a new reward with its own id, which can't be claimed before the next
    // midnight.
    const auto next = Player.Ask(Calls::GetVipBonus, {}).Data;
    EXPECT_EQ(claim(next.PlayerRewardId), ResponseCode::RewardCooldownIsNotDone);
    EXPECT_EQ(next.RemainingToClaim, std::chrono::floor<days>(World.Time) + days(1)) << "midnight";
    // The exact moment already counts as the next day.
    World.Time = *next.RemainingToClaim;
    EXPECT_EQ(claim(next.PlayerRewardId), ResponseCode::Success);
    // The subscription began before that midnight, so its 7 days are over by now.
    World.Time += days(7);
    EXPECT_FALSE(Player.Data().IsVipPlayer);
}

TEST_F(Shop, OffersAndEnergyCostGold) {
    OfferData chips, pass;
    chips.OfferId = "chips";
    chips.PriceType = pass.PriceType = PriceType::Gold;
    chips.Price = 20;
    chips.OfferRewards = {{.ChipAmount = 4000}};
    pass.OfferId = "pass";
    pass.Price = 30;
    pass.OfferType = ItemOfferType::VantikPassWith25Ranks;
    World.Catalogue.Offers = {chips, pass};
    World.Catalogue.SeasonRewards = {}; // which the pass brings
    EXPECT_EQ(Player.Ask(Calls::BuyOffer, {"chips"}).Data.FinalChips, 6000);
    EXPECT_TRUE(Player.Ask(Calls::BuyOffer, {"pass"}).Succeeded());
    EXPECT_EQ(Player.Ask(Calls::BuyOffer, {"pass"}).Status, ResponseCode::OfferAlreadyBought);
    const UserData user = Player.Data();
    // The chips offer remains, since buying it once does not use it up.
    EXPECT_EQ(user.LobbyOffers.size(), 1u) << "the pass isn't offered to who has it";
    EXPECT_EQ(user.UserSeasonProgressData.TotalStarsGained, 250);

    World.Catalogue.ShopRules.EnergyRefill = 40;
    // The refusal takes no gold, as the final sum of 10 below shows.
    EXPECT_EQ(Player.Ask(Calls::BuyEnergy, {}).Status, ResponseCode::NotAllowed) << "it is full";
    Player.Change([](Account &account) { account.User.EnergyCount = 1; });
    const auto refilled = Player.Ask(Calls::BuyEnergy, {}).Data;
    // Without a subscription 5 is full, against 10 with one.
    EXPECT_EQ(refilled.FinalEnergyCount, 5);
    EXPECT_EQ(refilled.FinalGolds, 100 - 20 - 30 - 40);
}
