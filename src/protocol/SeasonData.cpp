#include "protocol/SeasonData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void SeasonData::List(Engine::RecordFields &fields) {
    using R = SeasonData;
    fields.Add<&R::Name, &R::DailyMaxFreePassStarCount, &R::DailyMaxVantikPassStarCount, &R::MaxSeasonLevel,
               &R::StartDate, &R::SeasonLengthAsDays, &R::SeasonIndex, &R::FreePassObjectiveCount,
               &R::VantikPassObjectiveCount>();
}

void SeasonRewardData::List(Engine::RecordFields &fields) {
    using R = SeasonRewardData;
    fields.Add<&R::RewardedItem, &R::RequiredRank, &R::IsVantikPassReward, &R::RewardId>();
}

void SeasonRewards::List(Engine::RecordFields &fields) {
    using R = SeasonRewards;
    fields.Add<&R::FreePassRewards, &R::VantikPassRewards, &R::PlusFreePassInterval,
               &R::PlusVantikPassInterval, &R::PlusTrophyInterval, &R::PlusFreePassReward,
               &R::PlusVantikPassReward, &R::PlusTrophyReward>();
}

} // namespace OrdovaService
