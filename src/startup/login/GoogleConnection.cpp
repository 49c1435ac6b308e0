#include "startup/login/GoogleConnection.h"
#include "backend/LoginCoordinator.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/PlayerPrefConstants.h"
#include "outside_services/PlatformAccount.h"
#include "protocol/ChallengeProgress.h"
#include "protocol/UserData.h"

namespace Ordova {
using namespace OrdovaService;

static constexpr const char *Looking = "platform sign-in"; // the routine

GoogleConnection::GoogleConnection(WebApiConnection &webConnection)
    : LoginConnection(webConnection, LoginProvider::Google) {
    WebConnection.UserCurrencyUpdated.Add(&WebConnection, [this] { SendAchievements(); });
}

PlatformAccount &GoogleConnection::Account() const {
    return WebConnection.World().Get<PlatformAccount>();
}

// ---- Signing in ----

bool GoogleConnection::IsAvailable() const {
    return Account().Exists();
}
void GoogleConnection::SignIn() {
    mIdWanted = {};
    mWasAsked = false;
    Begin();
}
void GoogleConnection::GetUserId(UserIdHandler told) {
    mIdWanted = std::move(told);
    Begin();
}
void GoogleConnection::Begin() {
    mLooks = mLooksSinceAsked = 0;
    mAccessToken.clear();
    if (Account().Exists()) return RetryConnection();
    WebConnection.After(0, [this] { GiveUp(); });
}
void GoogleConnection::RetryConnection() {
    WebConnection.Stop(Looking);
    WebConnection.Every(
        FirstLook, NextLook, [this] { Look(); }, Looking);
}

void GoogleConnection::Look() {
    const bool isKnown =
        WebConnection.World().Get<Engine::PreferenceStore>().Has(PlayerPrefConstants::VersionedLoginKey());
    const int most = isKnown ? 2 : 3;
    ++mLooks;
    ++mLooksSinceAsked;
    const bool isIn = Account().IsAuthenticated();
    if (!isIn && mLooks <= most && mLooksSinceAsked <= int(mWasAsked)) return;
    WebConnection.Stop(Looking);
    if (isIn) return OnAuthenticate(true);
    if (mLooks > most) return GiveUp();
    mLooksSinceAsked = 0;
    mWasAsked = true;
    Account().Authenticate([this](bool success) { OnAuthenticate(success); });
}

void GoogleConnection::OnAuthenticate(bool success) {
    auto &login = WebConnection.World().Get<LoginCoordinator>();
    if (!mIdWanted && login.ActiveConnection != this) return; // too late: he plays as somebody else
    WebConnection.Stop(Looking);                              // a later try may look already
    if (!success) return RetryConnection();
    if (mIdWanted) return std::exchange(mIdWanted, {})(Account().UserId());
    mAccessToken = Account().ServerAuthCode();
    login.SendLoginRequest(LoginProvider::Google, IsLinkAccount);
}

void GoogleConnection::GiveUp() {
    if (mIdWanted) return std::exchange(mIdWanted, {})("");
    WebConnection.World().Get<LoginCoordinator>().OnLoginFailed(
        ResponseCode::Fail, LoginProviderError::GoogleAuthenticationFailed);
}

void GoogleConnection::SignOut() {
    WebConnection.Stop(Looking);
    mAccessToken.clear();
    if (Account().IsAuthenticated()) Account().SignOut();
}

// ---- What the backend hears ----

bool GoogleConnection::ReadyForConnection() const {
    return Account().IsAuthenticated() && !Account().UserId().empty() && !mAccessToken.empty();
}
LoginRequest GoogleConnection::GetLoginRequest() const {
    LoginRequest request = LoginConnection::GetLoginRequest();
    request.GoogleLoginData = GoogleLoginData{mAccessToken, "", Account().UserId()};
    request.Source = "Google";
    return request;
}

// ---- What the platform hears ----

void GoogleConnection::SendAchievements() {
    if (!Account().IsAuthenticated()) return;
    const UserData &user = *WebConnection.PlayerData->UserData;
    for (const int chips : {5000, 10000, 50000, 100000, 500000})
        if (user.Chips >= chips) Account().Unlock("Chips" + std::to_string(chips));
    if (!user.ChallengeProgress.empty()) Account().Unlock("FirstChallenge");
    if (user.DivisionData) Account().Unlock("Division" + user.DivisionData->DivisionName);
}

} // namespace Ordova
