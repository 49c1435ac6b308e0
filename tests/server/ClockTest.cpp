/*
 * Moves the test world's clock forwards and back and checks what that does to objectives, win
 * bonuses, timed items, season gifts, trophies, searches and match results. A test prepares an
 * account with Change or a match inside a visit, shifts World.Time and then reads the account
 * again. The reads are part of the test: a cleared objective list, for instance, is filled again
 * by the time Data returns it. Several tests put the clock back afterwards, to see that the
 * account is as it was before.
 */
#include "protocol/MailBoxData.h"
#include "protocol/MatchRequest.h"
#include "protocol/MatchResultRequest.h"
#include "protocol/PlayerObjectiveData.h"
#include "protocol/ShopData.h"
#include "server/Matches.h"
#include "support/TestPlayer.h"
#include <algorithm>

using namespace OrdovaService;
using std::chrono::days;
using std::chrono::hours;
using std::chrono::minutes;

// What depends on the date. The server's clock counts, and may have been wrong.
namespace {
struct Clock : testing::Test {
    TestServerWorld World;
    TestPlayer Ann{World}, Ben{World};

    int Win() { // a live match; answers what it brought
        int chips = 0;
        World.Do([&](OrdovaServer::Visit &visit) {
            const std::string match = OrdovaServer::AgreeOnMatch(visit, {Ann.UserId, Ben.UserId});
            // Makes the match five minutes old, so its result doesn't come at the very moment it
            // was agreed on.
            visit.Of<OrdovaServer::LiveMatch>(match).Agreed -= minutes(5);
            // Ann was named first in the match, so she is player 1 and the chips are hers.
            chips = OrdovaServer::BookLiveMatch(visit, match, {Ordova::GameResultType::Player1Win}).P1ChipDif;
        });
        return chips;
    }
};
} // namespace

TEST_F(Clock, WhatWasDoneOnTheDayBeforeBringsItsStars) {
    Ann.Change([](OrdovaServer::Account &account) {
        account.User.TimeZone = 5;
        // An empty list gets dealt anew, now by the time zone set above.
        account.User.UserObjectiveList.clear();
    });
    const auto first = Ann.Data().UserObjectiveList;
    Ann.Change([](OrdovaServer::Account &account) {
        // Completed by hand; its stars are credited only when the day changes, so the total below
        // is still 0.
        account.User.UserObjectiveList.at(0).State = ObjectiveState::Completed;
    });
    // His zone is five hours ahead: 18:59 here is 23:59 for him, and one minute later his next day
    // begins.
    World.Time = std::chrono::floor<days>(World.Time) + hours(18) + minutes(59);
    EXPECT_EQ(Ann.Data().UserObjectiveList.at(0).Id, first[0].Id);
    EXPECT_EQ(Ann.Data().UserSeasonProgressData.TotalStarsGained, 0);
    World.Time += minutes(1); // his midnight
    // The second read must show the same total, or the stars would be credited again with each
    // look.
    for (int i = 0; i < 2; ++i) {
        const UserData user = Ann.Data();
        EXPECT_NE(user.UserObjectiveList.at(0).Id, first[0].Id);
        EXPECT_EQ(user.UserSeasonProgressData.TotalStarsGained, first[0].RewardValue);
    }
}

TEST_F(Clock, AWrongDateTakesAndGivesNothingForGood) {
    // Without these two bonuses the wins differ only by whether they are the first of their day,
    // which is what the comparisons below rely on.
    World.Catalogue.MatchRules.ThirdWinOfDay = World.Catalogue.MatchRules.SeventhWinOfWeek = 0;
    const int first = Win();
    ASSERT_GT(first, Win()) << "the first win of the day brings more";
    Ann.Change([&](OrdovaServer::Account &account) {
        // Five hours is less than the shortest jump below, so VIP time and item have run out while
        // the clock is ahead and are valid again once it is back.
        account.VipUntil = World.Time + hours(5);
        UserItemData &item = account.User.UserItems.emplace_back();
        item.ItemData.ItemId = "for a while";
        item.ItemData.ItemType.ShopItemType = ShopItemType::Periodic;
        item.ExpireTime = World.Time + hours(5);
        // Half done, and of a kind that winning doesn't advance, so a progress of 1 later on is
        // the one set here.
        account.User.UserObjectiveList.at(0).Type = ObjectiveType::UseQuickChatInMatch;
        account.User.UserObjectiveList.at(0).Progress = 1;
        account.User.UserObjectiveList.at(0).ProgressGoal = 2;
    });
    const auto gifts = [&] { // by the ends of their seasons
        std::vector<DateTime> ends;
        for (const auto &letter : Ann.Ask(Calls::GetMail, "").Data.MailBoxItemDataList)
            if (letter.ItemType == MailBoxItemType::Reward) ends.push_back(*letter.ExpireDate);
        return ends;
    };
    const auto has = [](const UserData &user) {
        return std::ranges::any_of(user.UserItems,
                                   [](const auto &item) { return item.ItemData.ItemId == "for a while"; });
    };
    const UserData before = Ann.Data();
    ASSERT_TRUE(before.IsVipPlayer && has(before));
    const DateTime gift = gifts().at(0);
    // The clock returns by the same amount each time, so the second jump meets an account that has
    // already been through the first.
    for (const days ahead : {days(1), days(40)}) {
        World.Time += ahead;
        const UserData wrong = Ann.Data();
        EXPECT_FALSE(wrong.IsVipPlayer || has(wrong));
        // The wrong day has a first win of its own. Back on the right day, that day's first win is
        // already spent, hence the smaller sum there.
        EXPECT_EQ(Win(), first);
        World.Time -= ahead;

        const UserData right = Ann.Data();
        EXPECT_TRUE(right.IsVipPlayer && has(right));
        EXPECT_EQ(right.UserObjectiveList.at(0).Id, before.UserObjectiveList.at(0).Id);
        EXPECT_EQ(right.UserObjectiveList.at(0).Progress, 1);
        EXPECT_LT(Win(), first);
        // Compares by the end of the season, so gifts that a jump brought for another season don't
        // count.
        EXPECT_EQ(std::ranges::count(gifts(), gift), 1) << "the season's gift, once";
    }
}

TEST_F(Clock, WhatWasWornBeforeAWrongDateIsWornAgain) {
    // Each class is tried twice: once the player leaves things alone while the timed item is gone,
    // once he puts on something else.
    constexpr struct {
        ItemClassType Class;
        bool ChoosesAnother;
    } cases[] = {{ItemClassType::CueStick, false},
                 {ItemClassType::CueStick, true},
                 {ItemClassType::Glove, false},
                 {ItemClassType::Glove, true}};
    for (const auto &each : cases) {
        Ann.Change([&](OrdovaServer::Account &account) {
            account.User.UserItems.clear();
            for (const char *name : {"first", "second", "for a while"}) {
                UserItemData &item = account.User.UserItems.emplace_back();
                item.ItemData.ItemId = name;
                item.ItemData.ItemClass = each.Class;
            }
            // Taken only after the loop, because emplace_back may move the elements and leave
            // earlier references dangling.
            UserItemData &item = account.User.UserItems.back();
            item.ItemData.ItemType.ShopItemType = ShopItemType::Periodic;
            item.ExpireTime = World.Time + hours(5);
            item.Equipped = true;
        });
        World.Time += days(1);
        const auto wrong = Ann.Data().UserItems;
        // The timed item has run out and is missing here, so index 1 below is "second".
        ASSERT_EQ(wrong.size(), 2u);
        if (each.ChoosesAnother) Ann.Ask(Calls::EquipItem, {wrong[1].ItemData, true});
        World.Time -= days(1);
        std::vector<std::string> worn;
        for (const UserItemData &item : Ann.Data().UserItems)
            if (item.Equipped) worn.push_back(item.ItemData.ItemId);
        // Compares the whole list, so exactly one item may be worn: the one chosen meanwhile or,
        // without a choice, the timed one that came back.
        EXPECT_EQ(worn, std::vector<std::string>{each.ChoosesAnother ? "second" : "for a while"});
    }
}

TEST_F(Clock, ASeasonThatEndsMeanwhileBringsItsTrophiesOnce) {
    Ann.Change([](OrdovaServer::Account &account) {
        account.User.UserSeasonProgressData.IsVantikPassPlayer = true;
    });
    EXPECT_FALSE(Ann.Data().EarnedTrophies.empty());
    // A full season's length passes whatever day of the season it was, so the next read falls
    // after its end.
    World.Time += days(World.Catalogue.FirstSeason.SeasonLengthAsDays);
    EXPECT_TRUE(Ann.Data().EarnedTrophies.empty()) << "he still plays the old one";
}

TEST_F(Clock, OneThatIsSetBackNeitherStopsASearchNorTakesAVictory) {
    World.Do([&](OrdovaServer::Visit &visit) {
        const std::string match = OrdovaServer::AgreeOnMatch(visit, {Ann.UserId, Ben.UserId});
        // Puts the agreement an hour into the future, as if the clock had been set back since; the
        // win must pay all the same.
        visit.Of<OrdovaServer::LiveMatch>(match).Agreed += hours(1);
        EXPECT_GT(OrdovaServer::BookLiveMatch(visit, match, {Ordova::GameResultType::Player1Win}).P1ChipDif,
                  0);
    });

    MatchRequest search;
    search.FirstTime = true;
    ASSERT_EQ(Ann.Ask(Calls::RegisterMatch, search).Status, ResponseCode::MatchNotFound);
    search.FirstTime = false;
    // The search now seems to begin an hour from now. Waiting by that time alone would take more
    // than an hour, but the loop allows twenty asks, one second apart.
    World.Time -= hours(1);
    ResponseCode status = ResponseCode::MatchNotFound;
    for (int i = 0; i < 20 && status == ResponseCode::MatchNotFound; ++i) {
        World.Time += std::chrono::seconds(1);
        status = Ann.Ask(Calls::RegisterMatch, search).Status;
    }
    ASSERT_EQ(status, ResponseCode::Timeout);

    MatchResultRequest victory;
    victory.P1PlayerId = Ann.UserId;
    victory.Result = Ordova::GameResultType::Player1Win;
    victory.MatchType = Ordova::MatchType::VersusAI;
    victory.GameStartTime = World.Time;
    // The match ends two days before it started, so its length is negative, and the victory must
    // still bring chips.
    World.Time -= days(2);
    victory.GameEndTime = World.Time;
    victory.NormalFinished = true;
    EXPECT_GT(Ann.Ask(Calls::ReportResult, victory).Data.P1ChipDif, 0);
}
