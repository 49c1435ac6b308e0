#pragma once
#include "protocol/LeagueData.h"
#include <vector>

namespace OrdovaService {

enum class LeaderboardType : uint8_t {
    Undefined = 0,
    SeasonLeaderboard = 1,
    CountryLeaderboard = 2,
    GlobalLeaderboard = 3
};

struct LeaderboardData {
    std::vector<LeagueUserData> RankingPlayers;
    std::optional<LeagueUserData> User; // the player's own row; none when he isn't ranked
    DateTime NextCalculationTime;

    static void List(Engine::RecordFields &fields);
};
struct LeaderboardResponse {
    std::string Location; // of the country's board
    OrdovaService::LeaderboardData LeaderboardData;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
