#pragma once
#include "backend/contracts/Basics.h"
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include <memory>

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
    DateTime GameStartTime, GameEndTime;
    Guid P1CueStickId = NoGuid, P2CueStickId = NoGuid;
    bool NormalFinished = false; // false when a player quit
    bool IsRematch = false;
    std::shared_ptr<UserData> AIUserData; // the computer's made-up profile; none against a person
    std::string RequestId;                // 64 lower-case hexadecimal digits

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
