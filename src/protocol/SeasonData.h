#pragma once
#include "protocol/RewardData.h"
#include <vector>

// The season: stars make ranks, and ranks are rewarded on a free track and on that of the season pass.
namespace OrdovaService {

struct SeasonData {
    std::string Name;
    int DailyMaxFreePassStarCount = 0, DailyMaxVantikPassStarCount = 0;
    int MaxSeasonLevel = 0; // the last rank of the tracks; above it rewards repeat
    DateTime StartDate;
    int SeasonLengthAsDays = 0;
    int SeasonIndex = 0;                                          // its number
    int FreePassObjectiveCount = 0, VantikPassObjectiveCount = 0; // missions at a time

    static void List(Engine::RecordFields &fields);
};

struct SeasonRewardData {
    ItemDetailData RewardedItem;
    int RequiredRank = 0;
    bool IsVantikPassReward = false; // only for who has the pass
    std::string RewardId;

    static void List(Engine::RecordFields &fields);
};

struct SeasonRewards {
    std::vector<SeasonRewardData> FreePassRewards, VantikPassRewards;
    // Above the last rank, each multiple of these is rewarded again.
    int PlusFreePassInterval = 0, PlusVantikPassInterval = 0, PlusTrophyInterval = 0;
    std::optional<ItemDetailData> PlusFreePassReward, PlusVantikPassReward;
    std::optional<TrophyItemData> PlusTrophyReward;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
