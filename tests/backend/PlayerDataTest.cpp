#include "backend/PlayerData.h"
#include "protocol/LoginData.h"
#include "protocol/TournamentData.h"
#include "protocol/UserData.h"
#include <array>
#include <gtest/gtest.h>
using namespace Ordova;
using namespace OrdovaService;

TEST(PlayerData, KeepsOneProgressForEachDiscipline) {
    PlayerData player;
    EXPECT_EQ(player.GetUserTournamentProgress(GameType::Carom), nullptr);
    player.RemoveUserTournamentProgress(GameType::Carom);
    player.AddOrUpdateUserTournamentProgress({GameType::Snooker, 1, 0, {}, 1});
    player.AddOrUpdateUserTournamentProgress({GameType::Carom, 3, 0, {}, 3});
    player.AddOrUpdateUserTournamentProgress({GameType::Carom, 3, 2, {1}, 4});
    player.RemoveUserTournamentProgress(GameType::Snooker);
    ASSERT_EQ(player.UserData->UserTournamentProgressList.size(), 2u);
    EXPECT_EQ(player.GetUserTournamentProgress(GameType::Carom)->CurrentRoundIndex, 2);
    EXPECT_EQ(player.GetUserTournamentProgress(GameType::Carom)->SkippedRounds, std::vector{1});
    const auto *left = player.GetUserTournamentProgress(GameType::Snooker);
    EXPECT_FALSE(left->CurrentTierIndex || left->CurrentRoundIndex);
    EXPECT_EQ(left->MaxAchievedTierIndex, 1);
}

TEST(PlayerData, CountsStarsInRanks) {
    const auto user = std::make_shared<UserData>();
    user->MatchesWon = 4;
    const PlayerData player(user, std::make_shared<LoginData>(), nullptr);
    EXPECT_EQ(player.SessionMatchWonCount, 4);
    for (auto [stars, rank, star] : {std::array{0, 1, 0}, {23, 3, 3}, {30, 4, 0}}) {
        user->UserSeasonProgressData.TotalStarsGained = stars;
        EXPECT_EQ(player.Rank(), rank) << stars;
        EXPECT_EQ(player.Star(), star) << stars;
    }
}
