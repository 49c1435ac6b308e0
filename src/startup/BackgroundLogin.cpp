/*
 * Keeps a guest login going behind the game. OnCreate connects to the coordinator's events and
 * calls Begin; a success leads to Finish, a timeout or a passing failure back to Begin after a
 * pause. Apart from that, each arrival in the lobby fetches the player's data anew once he is
 * logged in.
 */
#include "startup/BackgroundLogin.h"
#include "backend/LoginCoordinator.h"
#include "backend/UnresolvedHttpRequestManager.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/UserData.h"
#include "engine/core/SceneManager.h"
#include "lobby/LobbyScene.h"
#include "startup/login/GuestConnection.h"

namespace Ordova {
using OrdovaService::ResponseCode;

constexpr double PauseBetweenLogins = 10; // seconds

WebApiConnection &BackgroundLogin::Connection() const {
    return *Object().Find<WebApiConnection>();
}

void BackgroundLogin::OnCreate() {
    auto &login = World().Get<LoginCoordinator>();
    // Offered before Begin asks for this provider, and the events below are connected before it
    // too, so that no outcome is missed.
    login.Offer(LoginProvider::Guest,
                [](WebApiConnection &connection) { return std::make_unique<GuestConnection>(connection); });
    const auto again = [this] { After(PauseBetweenLogins, [this] { Begin(); }); };
    login.LoginSuccess.Add(this, [this] { Finish(); });
    login.LoginTimeout.Add(this, again);
    login.LoginFailed.Add(this, [again](ResponseCode code, auto, auto) {
        // Other codes end the attempts: another try follows only a general failure or maintenance,
        // 10 seconds later.
        if (code == ResponseCode::Fail || code == ResponseCode::BackendMaintenance) again();
    });
    World().Get<Engine::SceneManager>().SceneLoaded.Add(this, [this](const std::string &scene) {
        if (scene == LobbySceneName) Refresh();
    });
    Connection().LoadSavedData();
    Begin();
}

void BackgroundLogin::Begin() {
    World().Get<LoginCoordinator>().InitLoginProvider(LoginProvider::Guest);
}

void BackgroundLogin::Refresh() {
    // Before the first login there is nobody to ask about; the lobby may well load earlier than
    // that.
    if (!Connection().PlayerData->LoginData) return;
    Connection().Post(OrdovaService::Calls::GetUserData, this, [this](const auto &answer) {
        // On failure the data at hand stay as they are, both in memory and in storage.
        if (!answer.Succeeded()) return;
        Connection().SetUserData(answer.Data);
        Connection().SaveUserData();
    });
}

void BackgroundLogin::Finish() {
    WebApiConnection::IsOfflineModeEnabled = false;
    World().Get<LoginCoordinator>().SaveLoginProviderToPrefs(LoginProvider::Guest);
    Connection().SaveUserData();
    // Comes last, when offline mode is off and the login is stored: requests left over may now go
    // out.
    World().Get<UnresolvedHttpRequestManager>().BeginUnresolvedHttpRequestQueue();
}

} // namespace Ordova
