#include "player_ui/V2DivisionManager.h"
#include <gtest/gtest.h>
using namespace Ordova;

// Badges are shown for every Elo, but only a league that covers it counts.
TEST(Leagues, AnEloOutsideAllHasTheNearestBadge) {
    const V2DivisionManager::Divisions leagues{{1, "Rookie", 1000, 1500}, {2, "Bronze", 1500, 2000}};
    const auto id = [](const OrdovaService::DivisionData *league) { return league ? league->DivisionId : 0; };
    const struct {
        double Elo;
        int Covering, Nearest;
    } cases[] = {{999, 0, 1}, {1000, 1, 1}, {1499.9, 1, 1}, {1500, 2, 2}, {2000, 0, 2}, {9000, 0, 2}};
    for (const auto &[elo, covering, nearest] : cases) {
        EXPECT_EQ(id(V2DivisionManager::GetDivisionDataFromElo(leagues, elo)), covering) << elo;
        EXPECT_EQ(id(V2DivisionManager::GetNearestDivision(leagues, elo)), nearest) << elo;
    }
    EXPECT_EQ(V2DivisionManager::GetNearestDivision({}, 1000), nullptr);
    EXPECT_EQ(V2DivisionManager::GetProgress(leagues, leagues[0], 1250), 0.5);
    EXPECT_EQ(V2DivisionManager::GetProgress(leagues, leagues[1], 1500), 1); // nothing is left to reach
}
