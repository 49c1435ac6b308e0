#include "match/V2MultiSessionClient.h"
#include "backend/WebApiConnection.h"
#include "engine/core/SceneManager.h"
#include "foundation/Logger.h"
#include "match/V2VantikGameManager.h"

namespace Ordova {

Engine::Ref<WebApiConnection> V2MultiSessionClient::WebConnection() const {
    return GameManager->WebConnection;
}

const OrdovaService::MatchData &V2MultiSessionClient::MatchData() const {
    return *WebConnection()->PlayerData->MatchData;
}

bool V2MultiSessionClient::ConnectGameServer() {
    Logger::LogError("Error in connection parameters");
    return false;
}

void V2MultiSessionClient::ExecuteHitBall(const OrdovaNetwork::HitBallData &shot) {
    GameManager->ApplyHitCueBall(shot);
}

void V2MultiSessionClient::ReturnToLobby() {
    auto &scenes = World().Get<Engine::SceneManager>();
    if (scenes.CanLoad("Lobby"))
        scenes.Load("Lobby");
    else
        Logger::LogError("Error loading Lobby Level");
}

} // namespace Ordova
