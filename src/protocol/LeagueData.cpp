/*
 * Lists the fields of divisions, with their range of Elo, and of a player's row in a ranking.
 */
#include "protocol/LeagueData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void DivisionData::List(Engine::RecordFields &fields) {
    using R = DivisionData;
    fields.Add<&R::DivisionId, &R::DivisionName, &R::MinElo, &R::MaxElo>();
}

// Trend may be absent, which differs from Stable, whose value is 0.
void LeagueUserData::List(Engine::RecordFields &fields) {
    using R = LeagueUserData;
    fields.Add<&R::UserId, &R::Rank, &R::FacebookId, &R::AppleId, &R::Name, &R::Surname, &R::DisplayName,
               &R::Elo, &R::FlagShown, &R::Location, &R::PlayerOnlineState, &R::ImageUrl, &R::Trend,
               &R::UserVantikPassRank>();
}

} // namespace OrdovaService
