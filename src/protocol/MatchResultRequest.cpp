#include "protocol/MatchResultRequest.h"
#include "engine/storage/Record.h"
#include "protocol/UserData.h"

namespace OrdovaService {

void MatchResultRequest::List(Engine::RecordFields &fields) {
    using R = MatchResultRequest;
    fields.Add<&R::SessionId, &R::P1PlayerId, &R::P2PlayerId, &R::Result, &R::GameType, &R::MatchType,
               &R::Bet, &R::P1RoomId, &R::P2RoomId, &R::P1Ping, &R::P2Ping, &R::GameStartTime,
               &R::GameEndTime, &R::P1CueStickId, &R::P2CueStickId, &R::TransformSyncErrorCount,
               &R::PlayerTurnSyncErrorCount, &R::TurnStartSyncErrorCount, &R::SessionStartSyncErrorCount,
               &R::GameoverSyncErrorCount, &R::CheatAttemptErrorCount, &R::BigTransformSyncErrorCount,
               &R::LateSyncResponseErrorCount, &R::NormalFinished, &R::IsRematch, &R::P1SpentItemCharges,
               &R::P2SpentItemCharges, &R::DuelType, &R::AIUserData, &R::RequestId>();
}

} // namespace OrdovaService
