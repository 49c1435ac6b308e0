#pragma once
#include "foundation/MatchKinds.h"
#include "protocol/ItemData.h"
#include <vector>

// What others may know about a player.
namespace OrdovaService {

struct GetPlayerDetailsRequest {
    std::string UserId, ShortId; // either
    bool IncludeEquippedItems = true;

    static void List(Engine::RecordFields &fields);
};
struct PlayerDetailData {
    std::string UserId;
    std::string Name, DisplayName; // the second is shown
    std::string ImageUrl, FacebookId, AppleId;
    int Level = 0;
    double Elo = 0;
    std::string DivisionName;
    std::string Location; // country, for the flag
    bool IsFlagShown = false;
    std::vector<UserItemData> EquippedItems;

    static void List(Engine::RecordFields &fields);
};

struct PlayerStatisticsRequest {
    static constexpr auto EveryGameType = Ordova::GameType(6);

    std::string UserId, ShortId; // either
    std::optional<Ordova::GameType> GameType;

    static void List(Engine::RecordFields &fields);
};
struct PlayerStatistics { // in one discipline
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    std::vector<std::pair<std::string, std::string>>
        StatsData; // label and value, in the order they are shown

    static void List(Engine::RecordFields &fields);
};
struct PlayerStatisticsResponse {
    std::vector<OrdovaService::PlayerStatistics> PlayerStatistics;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
