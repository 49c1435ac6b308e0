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

void V2MultiSessionClient::OpenLine(bool isOnline) {
    if (isOnline && !BuildLine) {
        Logger::LogError("There is no line to another device.");
        ReturnToLobby();
        return;
    }
    if (isOnline) UseLine(*BuildLine(*this));
    Line().ConnectGameServer();
}

void V2MultiSessionClient::ReturnToLobby() {
    Line().Leave();
    LoadLobbyScene();
}

void V2MultiSessionClient::LoadLobbyScene() {
    auto &scenes = World().Get<Engine::SceneManager>();
    const bool isKnown = WebApiConnection::IsOfflineModeEnabled || WebConnection()->PlayerData->LoginData;
    const std::string next = isKnown ? "Lobby" : LoadingSceneName; // the game may have begun with this match
    if (scenes.CanLoad(next))
        scenes.Load(next);
    else
        Logger::LogError("Error loading " + next + " Level");
}

} // namespace Ordova
