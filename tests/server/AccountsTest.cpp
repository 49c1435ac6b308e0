/*
 * Checks what the server keeps of a player from one login to the next. Each test builds a
 * TestServerWorld of its own and logs in by building a TestPlayer, so two of them with one secret
 * are two logins of one account. Calls go through Ask, Data fetches the player's present record,
 * and AtLogin holds what came with the login. Time and place are fields of the world that a test
 * sets by hand, and what it does before a login or a call to Data decides what that one finds.
 */
#include "protocol/AccountData.h"
#include "protocol/GameData.h"
#include "support/TestPlayer.h"
#include <algorithm>

using namespace OrdovaService;

TEST(Accounts, AGuestIsKnownByHisSecretAlone) {
    TestServerWorld world;
    TestPlayer first(world, "a secret"), again(world, "a secret"), other(world, "another secret");
    EXPECT_EQ(first.UserId, again.UserId);
    EXPECT_NE(first.UserId, other.UserId);
    // The account is the same, but a token belongs to one login, so the second must get one of its
    // own.
    EXPECT_NE(first.Login.Token, again.Login.Token);

    const UserData user = first.Data();
    EXPECT_EQ(user.ShortId.size(), 8u);
    // "Guest" has five letters, so five more characters must follow it.
    EXPECT_TRUE(user.DisplayName.starts_with("Guest") && user.DisplayName.size() == 10) << user.DisplayName;

    // LIKE with % on both sides finds the secret inside a longer text too. It must run after the
    // logins, or there would be nothing to find.
    OrdovaServer::Rows rows = world.Store.Sql.Run(
        "SELECT count(*) FROM records WHERE value LIKE '%a secret%' OR owner LIKE '%a secret%'");
    // A count without GROUP BY gives one row even when nothing matches, so a missing row means
    // that the query went wrong, not that the secret is absent.
    ASSERT_TRUE(rows.Next());
    EXPECT_EQ(rows.Number(0), 0) << "a secret in the store";
}

TEST(Accounts, ANewOneCanBeginToPlay) {
    TestServerWorld world;
    const UserData user = TestPlayer(world, "a secret").Data();
    const auto &start = world.Catalogue.NewAccount;
    EXPECT_EQ(user.Chips, start.Chips);
    EXPECT_EQ(user.DivisionData->DivisionId, 1);
    EXPECT_EQ(user.UserItems.size(), start.Items.size());
    // One cue must be both equipped and still usable. Counting exactly one also catches a start
    // with two cues equipped at once.
    const auto cue = [](const UserItemData &item) {
        return item.ItemData.ItemClass == ItemClassType::CueStick && item.Equipped && !item.IsDepleted();
    };
    EXPECT_EQ(std::ranges::count_if(user.UserItems, cue), 1);
    EXPECT_EQ(user.GetUserTicketCount(), 15);
}

TEST(Accounts, ALanguageThatIsNoneIsRefused) {
    TestServerWorld world;
    TestPlayer player(world, "a secret");
    // The cast makes a value that the enumeration doesn't name. The good call below comes from the
    // same player, so a refusal must not stop him from choosing again.
    EXPECT_EQ(player.Ask(Calls::SetLanguage, Ordova::LanguageSetting(200)).Status, ResponseCode::NotAllowed);
    EXPECT_TRUE(player.Ask(Calls::SetLanguage, Ordova::LanguageSetting::Turkish).Succeeded());
}

// A game tells it with the first login only. On another device the player finds what he chose.
TEST(Accounts, EachLoginKnowsThePlayersLanguage) {
    TestServerWorld world;
    // Each of the three objects is a login of its own and is gone at the end of its line. The
    // language of the third can therefore come only from the account.
    EXPECT_EQ(TestPlayer(world, "a secret").AtLogin->Locale, "en_US");
    TestPlayer(world, "a secret").Ask(Calls::SetLanguage, Ordova::LanguageSetting::Turkish);
    EXPECT_EQ(TestPlayer(world, "a secret").AtLogin->Locale, "tr_TR");
}

// Prizes of the day and free videos come with his midnight, not with that of Greenwich.
TEST(Accounts, APlayersDayIsThatOfHisPlace) {
    using namespace std::chrono;
    TestServerWorld world; // at 18 hours
    // Must be set before the player is built, since his home is taken from his first login.
    world.Where = [] { return OrdovaServer::Place{"JP", 9}; };
    TestPlayer player(world, "a secret");
    EXPECT_EQ(player.Data().Location, "Japan");
    EXPECT_TRUE(player.Data().FlagShown);
    player.Change([&](OrdovaServer::Account &account) {
        // 18 hours in Greenwich is 3 in the morning of the next day in Japan. That day ends 21
        // hours later, which is 15 hours of the next day in Greenwich: the start of today plus 24
        // + 15. Without the offset it would be 24 alone.
        EXPECT_EQ(account.EndOfDay(world.Time), floor<days>(world.Time) + hours(24 + 15));
    });

    world.Where = [] { return OrdovaServer::Place{"BR", -3}; }; // on a journey
    const UserData user = TestPlayer(world, "a secret").Data();
    // The zone follows the latest login, and so does his midnight, while the place stays that of
    // the first.
    EXPECT_EQ(user.TimeZone, -3);
    EXPECT_EQ(user.Location, "Japan") << "where he is at home";
}

TEST(Accounts, OnlyAnotherGameHearsOfALogin) {
    TestServerWorld world;
    std::vector<OrdovaServer::Visit::Pushed> pushes;
    world.OnPush = [&](const auto &push) { pushes.push_back(push); };
    TestPlayer player(world, "a secret");
    // Drops whatever the player's own first login pushed, so that the count below is that of the
    // second login alone.
    pushes.clear();
    // The game itself logs in again, as after a lost session: it sends its former token.
    LoginRequest request;
    request.Platform = Ordova::Platform::Android;
    request.GuestLoginData = GuestLoginData{"a secret"};
    request.MainVersion = 1;
    request.SubVersion = 37;
    ASSERT_TRUE(player.Ask(Calls::Login, request).Succeeded());
    ASSERT_EQ(pushes.size(), 1u);
    EXPECT_EQ(pushes[0].Method, "OnLoginFromAnotherDevice");
    EXPECT_EQ(pushes[0].Argument, "2");
    // The push leaves out the token that made the request. Otherwise the game would be told of its
    // own return as if it were a stranger's.
    EXPECT_EQ(pushes[0].ExceptToken, player.Login.Token);
}

// A machine may begin the day with a clock that is years ahead.
TEST(Accounts, AWrongClockHoldsNobodyUp) {
    using namespace std::chrono;
    TestServerWorld world;
    TestPlayer player(world);
    // Called once under the wrong clock and once under the right one. If a moment 1000 days ahead
    // still counted as his last video, the second call would be refused.
    const auto watch = [&] {
        VideoAdRequest video;
        video.Type = Ordova::VideoAdType::Lobby;
        return player.Ask(Calls::RewardVideoAd, video).Status;
    };
    const auto spend = [](OrdovaServer::Account &account) { account.User.EnergyCount = 1; };
    const auto right = world.Time;
    world.Time += days(1000);
    // Lets the server handle the account while the clock is ahead, so that there are wrong moments
    // to recover from.
    player.Data();
    EXPECT_EQ(watch(), ResponseCode::Success);

    world.Time = right;
    EXPECT_EQ(watch(), ResponseCode::Success);
    const auto missions = player.Data().UserObjectiveList;
    ASSERT_FALSE(missions.empty());
    // Missions handed out under the wrong clock would end about 1000 days from now. Those he has
    // after it is put right must end within a day.
    EXPECT_LE(missions[0].ExpireDate, right + days(1));
    // With one energy left there is room to regain some. Half an hour must bring exactly one, from
    // 1 to 2, which it would not if the count still began in the future.
    player.Change(spend);
    world.Time += minutes(30);
    EXPECT_EQ(player.Data().EnergyCount, 2);
}

TEST(Accounts, WhoBroughtSomebodyIsToldAtTheNextLogin) {
    TestServerWorld world;
    const TestPlayer ann(world, "ann's secret");
    world.Time += std::chrono::minutes(1);
    EXPECT_TRUE(TestPlayer(world).Ask(Calls::GiveReferralReward, {ann.UserId, ""}).Succeeded());
    // This login is told of the reward but asks for nothing afterwards, so the server can't know
    // that the answer arrived. The login below must find the same reward again.
    ASSERT_EQ(TestPlayer(world, "ann's secret").AtLogin->RewardItems.size(), 1u) << "the answer gets lost";
    TestPlayer again(world, "ann's secret");
    const auto rewards = again.AtLogin->RewardItems;
    ASSERT_EQ(rewards.size(), 1u);
    EXPECT_EQ(rewards.front().ChipAmount, world.Catalogue.NewAccount.ReferralChips);
    // Fetching the game data after the login is what settles the reward. Without this call the
    // last login would still be told of it.
    again.Ask(Calls::GetGameData, ""); // as a game does that has heard it
    EXPECT_TRUE(TestPlayer(world, "ann's secret").AtLogin->RewardItems.empty());
}

// Whoever is there when it happens is told with his next record, and not with each one.
TEST(Accounts, WhoBroughtSomebodyIsToldOnce) {
    TestServerWorld world;
    TestPlayer ann(world);
    world.Time += std::chrono::minutes(1);
    TestPlayer(world).Ask(Calls::GiveReferralReward, {ann.UserId, ""});
    // Data hands the reward over, so the second call finds none. Another call to Data before this
    // line would use it up.
    EXPECT_EQ(ann.Data().RewardItems.size(), 1u);
    EXPECT_TRUE(ann.Data().RewardItems.empty());
}
