#include "backend/KeepAlive.h"
#include "backend/WebApiConnection.h"
#include "protocol/LoginData.h"
#include "protocol/MatchRequest.h"

namespace Ordova {

constexpr double Period = 30; // seconds

void KeepAlive::SetAlive() {
    mNext = World().RealTime() + Period;
}
void KeepAlive::OnFrame() {
    if (mNext == 0 || World().RealTime() < mNext) return;
    SetAlive();
    PingServer();
}

void KeepAlive::PingServer() {
    auto &connection = *Object().Find<WebApiConnection>();
    const PlayerData &player = *connection.PlayerData;
    if (WebApiConnection::IsOfflineModeEnabled || !player.LoginData) return;
    OnPing(player.PlayerOnlineState);
    OrdovaService::OnlinePlayersRequest request;
    request.GameType = player.GameType;
    request.Bet = player.Bet;
    request.PlayerOnlineState = player.PlayerOnlineState;
    request.Platform = player.LoginData->Platform;
    connection.Post(OrdovaService::Calls::Ping, request, this, [this](const auto &answer) {
        if (answer.Succeeded()) OnPingSuccess();
    });
}

} // namespace Ordova
