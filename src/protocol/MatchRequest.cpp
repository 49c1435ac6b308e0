#include "protocol/MatchRequest.h"
#include "engine/storage/Record.h"
#include "protocol/UserData.h"

namespace OrdovaService {

void MatchRequest::List(Engine::RecordFields &fields) {
    using R = MatchRequest;
    fields.Add<&R::UserId, &R::MatchFlag, &R::RoomId, &R::Cancelled, &R::MainVersion, &R::SubVersion,
               &R::FirstTime, &R::GameType>();
}

void MatchResponse::List(Engine::RecordFields &fields) {
    using R = MatchResponse;
    fields.Add<&R::ServerAddress, &R::TcpPort, &R::WebSocketPort, &R::ServerIdentifier, &R::ServerPassword,
               &R::Bet, &R::MatchType, &R::GameType, &R::Opponent, &R::Status, &R::MatchId,
               &R::PlayingWithFriend>();
}

void DisconnectRequest::List(Engine::RecordFields &fields) {
    fields.Add<&DisconnectRequest::MatchId, &DisconnectRequest::Disconnect>();
}

void OnlinePlayersRequest::List(Engine::RecordFields &fields) {
    using R = OnlinePlayersRequest;
    fields.Add<&R::GameType, &R::Bet, &R::PlayerOnlineState, &R::Platform, &R::Publisher>();
}

} // namespace OrdovaService
