#include "protocol/UserSeasonProgressData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void UserSeasonProgressData::List(Engine::RecordFields &fields) {
    using R = UserSeasonProgressData;
    fields.Add<&R::TotalStarsGained, &R::IsVantikPassPlayer, &R::IsNewSeasonUser,
               &R::IsObjectiveReplacedThisDay, &R::IsUserHaveFreeRankForNewSeason>();
}

} // namespace OrdovaService
