#pragma once
#include "foundation/ODCommonConstants.h"
#include "protocol/Basics.h"

namespace OrdovaService {

struct UserSeasonProgressData { // how far a player is in the season
    int TotalStarsGained = 0;   // in this season
    bool IsVantikPassPlayer = false;
    bool IsNewSeasonUser = false;
    bool IsObjectiveReplacedThisDay = false;
    bool IsUserHaveFreeRankForNewSeason = false;

    int Rank() const { return TotalStarsGained / Ordova::ODCommonConstants::StarCountOneRank + 1; }

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
