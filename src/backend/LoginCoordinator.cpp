#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/Localization.h"
#include "foundation/PlayerPrefConstants.h"
#include "foundation/SettingsManager.h"
#include "protocol/AccountData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"

namespace Ordova {
using namespace OrdovaService;

WebApiConnection &LoginCoordinator::Connection() const {
    return *Object().Find<WebApiConnection>();
}

void LoginCoordinator::Offer(LoginProvider provider, Maker make) {
    mMakers[provider] = std::move(make);
}

ILoginConnection *LoginCoordinator::ConnectionOf(LoginProvider provider) {
    const auto make = mMakers.find(provider);
    if (make == mMakers.end()) return nullptr;
    auto &connection = mConnections[provider];
    if (!connection) connection = make->second(Connection());
    return connection.get();
}
void LoginCoordinator::SetActiveConnection(LoginProvider provider) {
    CurrentLoginProvider = provider;
    if (ILoginConnection *const connection = ConnectionOf(provider)) ActiveConnection = connection;
}
void LoginCoordinator::SignOut() {
    for (const auto &[provider, connection] : mConnections) connection->SignOut();
}

void LoginCoordinator::InitLoginProvider(LoginProvider provider) {
    SetActiveConnection(provider);
    BeginLoginTimer();
    if (mConnections.contains(provider)) ActiveConnection->SignIn();
}

void LoginCoordinator::SendLoginRequest(LoginProvider provider, bool linkAccount) {
    if (WebApiConnection::IsOfflineModeEnabled) return; // he didn't want to wait any longer
    SetActiveConnection(provider);
    ILoginConnection *const login = ActiveConnection;
    if (!login) return;
    login->IsLinkAccount = linkAccount;
    if (!login->ReadyForConnection()) return login->RetryConnection();
    LoginRequest request = login->GetLoginRequest();
    request.LinkAccount = linkAccount;
    if (Connection().IsNewUser)
        request.LastLanguageSetting =
            Connection().SettingsManager->Language().value_or(LanguageSetting::English);
    Connection().Post(Calls::Login, request, this,
                      [login](const auto &answer) { login->LoginResponse(answer); });
    login->IsLinkAccount = false;
    LoginRequestSent();
}

void LoginCoordinator::SendMergeRequest(bool mergeApproved) {
    ILoginConnection *const login = ActiveConnection;
    Connection().Post(Calls::MergeAccount, login->GetMergeRequest(mergeApproved), this,
                      [login](const auto &answer) { login->LoginResponse(answer); });
    LoginRequestSent();
}

void LoginCoordinator::BeginLoginTimer() {
    mTimerEnd = World().RealTime() + LOGIN_TIME_OUT;
    mTimedOut = false;
}
void LoginCoordinator::HoldLoginTimer() {
    if (mTimerEnd != 0) mTimerEnd += World().RealFrameTime();
}
void LoginCoordinator::OnFrame() {
    if (mTimerEnd == 0 || World().RealTime() <= mTimerEnd) return;
    mTimerEnd = 0;
    mTimedOut = true;
    LoginTimeout();
}

void LoginCoordinator::OnLoginSuccess() {
    mTimerEnd = 0;
    mTimedOut = false; // it came late; what follows may still fail
    WebApiConnection &connection = Connection();
    const UserData &user = *connection.PlayerData->UserData;
    connection.IsNewUser =
        connection.HasTutorial && connection.PlayerData->LoginData->IsNewUser && user.XP < 1;
    connection.PlayerData->PlayerOnlineState = PlayerOnlineState::Available;
    connection.IsTutorialFinished =
        World().Get<Engine::PreferenceStore>().Bool(connection.TutorialKey(), !connection.IsNewUser);
    if (connection.IsNewUser) connection.TutorialCompleted(false);
    connection.SendPlayerState(PlayerState::LoginComplete);
    LoginSuccess();
}

// After a time-out, nobody wants to hear that the request has failed as well.
void LoginCoordinator::OnLoginFailed(ResponseCode code, std::optional<LoginProviderError> providerError,
                                     std::optional<DateTime> maintenanceTime) {
    mTimerEnd = 0;
    if (mTimedOut && code == ResponseCode::Fail) return;
    LoginFailed(code, providerError, maintenanceTime);
}

void LoginCoordinator::OnGameDataResponseReceived() {
    Connection().SaveGameData();
    GameDataResponseReceived();
}

std::string LoginCoordinator::GetProviderLocalizedName(LoginProvider provider) {
    switch (provider) {
    case LoginProvider::Facebook: return Localization::Localize("ID_Facebook");
    case LoginProvider::Google: return Localization::Localize("ID_Google");
    case LoginProvider::Apple: return Localization::Localize("ID_GameCenter");
    default: return "";
    }
}

void LoginCoordinator::SaveLoginProviderToPrefs(LoginProvider provider) {
    auto &store = World().Get<Engine::PreferenceStore>();
    store.SetInt(PlayerPrefConstants::VersionedLoginKey(), int(provider));
    store.Save();
}

} // namespace Ordova
