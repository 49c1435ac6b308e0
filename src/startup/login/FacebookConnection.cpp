/*
 * Logs the player in through the social network and hands its session to the backend. SignIn and
 * GetUserId share LogIn, which makes sure of a session first; SignIn goes on to OnLogin, which
 * sends the login request or reports the failure, while GetUserId only passes the id on. The
 * session itself stays with the SocialNetwork service and is read anew each time.
 */
#include "startup/login/FacebookConnection.h"
#include "backend/LoginCoordinator.h"
#include "protocol/LoginData.h"

namespace Ordova {
using namespace OrdovaService;
using Answer = SocialNetwork::Answer;

SocialNetwork &FacebookConnection::Network() const {
    return WebConnection.World().Get<SocialNetwork>();
}

// With a session the answer comes within this call. Without a network it is a failure, sent
// through After so that it doesn't arrive while the caller is still busy.
void FacebookConnection::LogIn(std::function<void(Answer)> answered) {
    if (Network().CurrentSession()) return answered(Answer::LoggedIn);
    if (Network().Exists()) return Network().LogIn({"user_friends", "email"}, std::move(answered));
    WebConnection.After(0, [answered = std::move(answered)] { answered(Answer::Failed); });
}

bool FacebookConnection::IsAvailable() const {
    return Network().Exists();
}
void FacebookConnection::SignIn() {
    LogIn([this](Answer answer) { OnLogin(answer); });
}
void FacebookConnection::OnLogin(Answer answer) {
    auto &login = WebConnection.World().Get<LoginCoordinator>();
    if (login.ActiveConnection != this) return; // too late: he plays as somebody else
    if (answer == Answer::LoggedIn) {
        // Read before the request goes out, so the link's data are there when the backend answers.
        FacebookDeepLinkData = DeepLinkData::ParseQueryString(Network().AppLink());
        return login.SendLoginRequest(LoginProvider::Facebook, IsLinkAccount);
    }
    // The first time he cancels, exchange gives false and he is asked again; the second time it
    // gives true and the login fails. Nothing resets the flag, so this connection asks again only
    // once.
    if (answer == Answer::Cancelled && !std::exchange(mHasCancelled, true)) return SignIn();
    login.OnLoginFailed(ResponseCode::Fail, answer == Answer::Cancelled
                                                ? LoginProviderError::FacebookLoginCanceled
                                                : LoginProviderError::FacebookLoginError);
}
// The answer itself is ignored, as the session tells enough: without one the id is "".
void FacebookConnection::GetUserId(UserIdHandler told) {
    LogIn([this, told = std::move(told)](Answer) {
        const auto session = Network().CurrentSession();
        told(session ? session->UserId : "");
    });
}
void FacebookConnection::SignOut() {
    if (Network().CurrentSession()) Network().LogOut();
}

// Needs LoginData, which BeginSession has handed over before the game data are asked for.
void FacebookConnection::OnGameDataReceived() {
    Network().LogEvent(WebConnection.PlayerData->LoginData->IsNewUser ? "Registered" : "Login");
}

bool FacebookConnection::ReadyForConnection() const {
    const auto session = Network().CurrentSession();
    return session && !session->UserId.empty() && !session->AccessToken.empty();
}
LoginRequest FacebookConnection::GetLoginRequest() const {
    LoginRequest request = LoginConnection::GetLoginRequest();
    if (const auto session = Network().CurrentSession())
        request.FBLoginData = FBLoginData{session->AccessToken, session->Expires, session->UserId};
    request.Source = "FacebookAndroid";
    return request;
}

} // namespace Ordova
