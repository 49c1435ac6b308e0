#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include "protocol/Basics.h"
#include <map>
#include <memory>
#include <optional>

namespace OrdovaService {
struct UserData;

// Reports a match to "user/result"; answered with a V2GameOverData. Player 1 is the one who reports.
struct MatchResultRequest {
    int SessionId = -1;
    std::string P1PlayerId, P2PlayerId;
    Ordova::GameResultType Result = Ordova::GameResultType::Undefined;
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    Ordova::MatchType MatchType = Ordova::MatchType::Normal;
    Ordova::Bet Bet = Ordova::Bet::Casual;
    int P1RoomId = 0, P2RoomId = 0;
    int P1Ping = 0, P2Ping = 0; // a match that is reported so has no line that could be slow
    DateTime GameStartTime, GameEndTime;
    Guid P1CueStickId = NoGuid, P2CueStickId = NoGuid;
    // Times that two devices disagreed: none, for the same reason.
    int TransformSyncErrorCount = 0, PlayerTurnSyncErrorCount = 0, TurnStartSyncErrorCount = 0;
    int SessionStartSyncErrorCount = 0, GameoverSyncErrorCount = 0, CheatAttemptErrorCount = 0;
    int BigTransformSyncErrorCount = 0, LateSyncResponseErrorCount = 0;
    bool NormalFinished = false; // false when a player quit
    bool IsRematch = false;
    std::optional<std::map<Guid, int>> P1SpentItemCharges,
        P2SpentItemCharges; // they have a report of their own
    Ordova::DuelType DuelType = Ordova::DuelType::None;
    std::shared_ptr<UserData> AIUserData; // the computer's made-up profile; none against a person
    std::string RequestId;                // 64 lower-case hexadecimal digits

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
