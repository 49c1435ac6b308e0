#include "protocol/MatchResultRequest.h"
#include "protocol/PlayerObjectiveData.h"
#include "support/TestPlayer.h"
#include <algorithm>

using namespace OrdovaService;

TEST(Missions, ADayBringsNewOnesAndStarsForTheOld) {
    TestServerWorld world;
    TestPlayer player(world);
    const auto missions = [&] { return player.Ask(Calls::GetObjectives, {}).Data.Objectives; };
    const auto first = missions();
    ASSERT_EQ(first.size(), 6u);
    EXPECT_EQ(
        std::ranges::count(first, VantikPassType::FreePass, &PlayerObjectiveData::VantikPassObjectiveType),
        3);
    EXPECT_TRUE(Engine::SameRecords(first[0], player.Data().UserObjectiveList[0]));

    // The first one asks for two phrases, the next for what the server counts itself.
    player.Change([](auto &account) {
        auto &missions = account.User.UserObjectiveList;
        missions[0].Type = ObjectiveType::UseQuickChatInMatch;
        missions[0].ProgressGoal = 2;
        missions[1].Type = ObjectiveType::WinOnlineMatches;
    });
    const auto report = [&](ObjectiveType type) {
        return player.Ask(Calls::ProgressObjective, {{}, type}).Status;
    };
    const auto claim = [&] { return player.Ask(Calls::ClaimObjective, {first[0].Id}); };
    EXPECT_EQ(report(ObjectiveType::UseQuickChatInMatch), ResponseCode::Success);
    EXPECT_EQ(claim().Status, ResponseCode::NotAllowed) << "not done yet";
    EXPECT_EQ(report(ObjectiveType::UseQuickChatInMatch), ResponseCode::Success);
    EXPECT_EQ(report(ObjectiveType::WinOnlineMatches), ResponseCode::NotAllowed);
    EXPECT_EQ(claim().Data.FinalStars, first[0].RewardValue);
    EXPECT_EQ(claim().Status, ResponseCode::RewardAlreadyClaimed);
    EXPECT_EQ(player.Data().UserSeasonProgressData.TotalStarsGained, first[0].RewardValue);

    player.Change([](auto &account) { account.User.TimeZone = 5; }); // the day is the same everywhere
    world.Time = std::chrono::floor<std::chrono::days>(world.Time) + std::chrono::days(1);
    EXPECT_EQ(claim().Status, ResponseCode::RewardIsExpired);
    EXPECT_NE(missions()[0].Id, first[0].Id);
}
