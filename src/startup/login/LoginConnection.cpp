/*
 * Carries the part of a login that is the same for each provider. GetLoginRequest builds the
 * request, LoginResponse sorts the backend's answer, BeginSession stores the player and asks for
 * the game data, and GameDataResponse starts what needs them. Each failure on the way goes to the
 * LoginCoordinator, which also hears of the accepted login and, separately, of the game data.
 */
#include "startup/login/LoginConnection.h"
#include "backend/KeepAlive.h"
#include "backend/LoginCoordinator.h"
#include "backend/SignalRConnection.h"
#include "foundation/Logger.h"
#include "foundation/SettingsManager.h"
#include "protocol/AccountData.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include "startup/login/DeviceFacts.h"
#include "startup/login/GuestConnection.h"

namespace Ordova {
using namespace OrdovaService;

// For providers that have nobody to ask first: the request goes out at once, and never as a
// linking of accounts.
void LoginConnection::SignIn() {
    WebConnection.World().Get<LoginCoordinator>().SendLoginRequest(mProvider, false);
}
void LoginConnection::RetryConnection() {
    WebConnection.World().Get<LoginCoordinator>().InitLoginProvider(mProvider);
}

LoginRequest LoginConnection::GetLoginRequest() const {
    LoginRequest request = DescribeDevice(WebConnection.World());
    request.LoginProvider = mProvider;
    if (IsLinkAccount) request.GuestLoginData = GuestLoginData{GuestIdentity()}; // whose progress it is
    return request;
}

MergeAccountRequest LoginConnection::GetMergeRequest(bool mergeApproved) const {
    return {mergeApproved, GuestIdentity()};
}

void LoginConnection::LoginResponse(const ResponseResult<OrdovaService::LoginResponse> &response) {
    auto &login = WebConnection.World().Get<LoginCoordinator>();
    const auto &answer = response.Data;
    // Comes before the general failure, as only this one passes on the time of the maintenance.
    if (response.Status == ResponseCode::BackendMaintenance)
        return login.OnLoginFailed(response.Status, {}, answer.MaintenanceTime);
    // The session doesn't begin yet: the offer is kept and the coordinator told. For a guest the
    // same status goes on to the checks below.
    if (response.Status == ResponseCode::SuccessWithMergeRequest && mProvider != LoginProvider::Guest) {
        WebConnection.MergeRewardData = answer.MergeRewardData;
        return login.MergeOffered();
    }
    if (!response.Succeeded()) return login.OnLoginFailed(response.Status);
    // Later steps use all three without asking again: the token opens the SignalR connection, and
    // the user data give the language.
    if (!answer.LoginData || !answer.UserData || answer.LoginData->Token.empty()) {
        Logger::LogError("The backend's answer to the login lacks the player.");
        return login.OnLoginFailed(ResponseCode::Fail);
    }
    BeginSession(answer);
    login.OnLoginSuccess();
}

void LoginConnection::BeginSession(const OrdovaService::LoginResponse &answer) {
    WebConnection.MergeRewardData = answer.MergeRewardData;
    // The player has to be stored before the game data arrive, as GameDataResponse writes into
    // PlayerData.
    WebConnection.BeginSession(answer.UserData, answer.LoginData);
    WebConnection.Post(Calls::GetGameData, &WebConnection,
                       [this](const auto &response) { GameDataResponse(response); });
}

void LoginConnection::GameDataResponse(const ResponseResult<GameData> &response) {
    // A success without data counts as a failure too, but its own status would say otherwise, so
    // Fail takes its place.
    if (!response.HasData)
        return WebConnection.World().Get<LoginCoordinator>().OnLoginFailed(
            response.Succeeded() ? ResponseCode::Fail : response.Status);
    PlayerData &player = *WebConnection.PlayerData;
    player.GameData = std::make_shared<GameData>(response.Data);
    // Positive when this device's clock is ahead: 12:00:05 here and 12:00:00 there give five
    // seconds. The time the answer took to arrive is part of it.
    if (response.Data.BackEndTime > Engine::DateTime()) // else it doesn't tell the time
        WebConnection.SetTimeDif(std::chrono::system_clock::now() - response.Data.BackEndTime);
    player.WasSeasonOverAtLogin = player.IsSeasonOver();
    Engine::World &world = WebConnection.World();
    world.Get<SignalRConnection>().InitSignalRConnection(player.LoginData->Token);
    world.Get<KeepAlive>().SetAlive();
    WebConnection.SettingsManager->InitLanguage(player.UserData->Locale);
    // The subclasses' turn, with login, user and game data all in place, and before the
    // coordinator goes on.
    OnGameDataReceived();
    world.Get<LoginCoordinator>().OnGameDataResponseReceived();
}

} // namespace Ordova
