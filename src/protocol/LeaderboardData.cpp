/*
 * Lists the fields of a ranking and of the answer that pairs one with its Location; the player's
 * own row comes apart from the others and may be missing.
 */
#include "protocol/LeaderboardData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void LeaderboardData::List(Engine::RecordFields &fields) {
    using R = LeaderboardData;
    fields.Add<&R::RankingPlayers, &R::User, &R::NextCalculationTime>();
}

void LeaderboardResponse::List(Engine::RecordFields &fields) {
    fields.Add<&LeaderboardResponse::Location, &LeaderboardResponse::LeaderboardData>();
}

} // namespace OrdovaService
