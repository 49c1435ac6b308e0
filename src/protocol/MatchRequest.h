#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include "protocol/Basics.h"
#include "protocol/ResponseCode.h"
#include <memory>
#include <optional>

namespace OrdovaService {
struct UserData;

struct MatchRequest { // looks for an opponent; repeated until there is one
    std::string UserId;
    int MatchFlag = 0; // PackFlags
    int RoomId = 0;
    bool Cancelled = false; // the player doesn't want to wait any more
    int MainVersion = 0, SubVersion = 0;
    bool FirstTime = true; // the first of this search
    Ordova::GameType GameType = Ordova::GameType::EightBall;

    static int PackFlags(Ordova::GameType gameType, Ordova::Bet bet) { return int(gameType) | int(bet) << 4; }
    static void List(Engine::RecordFields &fields);
};

// The opponent and the game server that a match was found on. The verdict on the request says whether there
// is one; Timeout answers with nothing but the id of a match against the computer.
struct MatchResponse {
    std::string ServerAddress;
    int TcpPort = 0, WebSocketPort = 0;
    std::string ServerIdentifier, ServerPassword;
    Ordova::Bet Bet = Ordova::Bet::Casual;
    Ordova::MatchType MatchType = Ordova::MatchType::Normal;
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    std::shared_ptr<UserData> Opponent;
    ResponseCode Status = ResponseCode::MatchNotFound;
    Guid MatchId = NoGuid;
    bool PlayingWithFriend = false; // set on the device

    static void List(Engine::RecordFields &fields);
};

struct DisconnectRequest { // why a live match was left
    Guid MatchId = NoGuid;
    Ordova::DisconnectType Disconnect = Ordova::DisconnectType::None;

    static void List(Engine::RecordFields &fields);
};

struct OnlinePlayersRequest { // sent every 30 seconds: what the player is doing
    std::optional<Ordova::GameType> GameType;
    std::optional<Ordova::Bet> Bet;
    Ordova::PlayerOnlineState PlayerOnlineState = Ordova::PlayerOnlineState::Available;
    Ordova::Platform Platform = Ordova::Platform::NotSpecified;
    Ordova::Publisher Publisher{};

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
