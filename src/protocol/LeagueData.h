#pragma once
#include "foundation/BackendTypes.h"
#include "protocol/Basics.h"
#include <optional>

// Where players stand among each other.
namespace OrdovaService {

struct DivisionData {
    int DivisionId = 0; // from 1
    std::string DivisionName;
    double MinElo = 0, MaxElo = 0;

    static void List(Engine::RecordFields &fields);
};

enum class RankingPlayerTrendType { Stable = 0, Up = 1, Down = 2 };

struct LeagueUserData { // a row of a ranking
    std::string UserId;
    int Rank = 0; // from 1
    std::string FacebookId, AppleId;
    std::string Name, Surname, DisplayName; // the last is shown
    int Elo = 0;
    bool FlagShown = false;
    std::string Location; // country, for the flag
    Ordova::PlayerOnlineState PlayerOnlineState = Ordova::PlayerOnlineState::Offline;
    std::string ImageUrl;
    std::optional<RankingPlayerTrendType> Trend;
    int UserVantikPassRank = 0; // in the season

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
