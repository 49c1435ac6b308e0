#pragma once
#include "backend/ILoginConnection.h"
#include "backend/RootService.h"
#include "engine/core/Event.h"
#include <map>

namespace Ordova {
class WebApiConnection;

enum class LoginProviderError { // what went wrong at the provider
    GoogleAuthenticationFailed = 0,
    GoogleCommonStatusCodeError = 1,
    FacebookLoginError = 2,
    FacebookLoginCanceled = 3,
    GameCenterFailed = 4,
    GameCenterCancelled = 5,
    PsnFailed = 6,
    PlatformAuthenticationErrorMax = 7
};

// Logs the player in, whatever the provider. Each login ends with one of the events LoginSuccess, LoginFailed
// and LoginTimeout; one that succeeds after all may still follow the last.
class LoginCoordinator : public RootService<LoginCoordinator> {
public:
    static constexpr double LOGIN_TIME_OUT = 30; // seconds

    Engine::Event<> LoginRequestSent;
    Engine::Event<> LoginSuccess; // the player's record is there, the game data not yet
    Engine::Event<OrdovaService::ResponseCode, std::optional<LoginProviderError>,
                  std::optional<Engine::DateTime>>
        LoginFailed; // the last: when the backend's maintenance ends
    Engine::Event<> LoginTimeout;
    // The account there and the one of this device could become one. SendMergeRequest answers.
    Engine::Event<> MergeOffered;
    Engine::Event<> GameDataResponseReceived; // all that a login gives is there

    using Maker = std::function<std::unique_ptr<ILoginConnection>(WebApiConnection &)>;
    void Offer(LoginProvider provider, Maker make); // what nobody offers only ever times out

    LoginProvider CurrentLoginProvider = LoginProvider::Guest; // the one last asked for
    ILoginConnection *ActiveConnection = nullptr;              // of the login under way
    bool HasLoggedOut = false; // the player himself, in the lobby: he chooses how he comes back

    void InitLoginProvider(LoginProvider provider);                  // from the player's choice on
    void SendLoginRequest(LoginProvider provider, bool linkAccount); // once he is signed in there
    void SendMergeRequest(bool mergeApproved);
    void SetActiveConnection(LoginProvider provider);
    ILoginConnection *ConnectionOf(LoginProvider provider); // nullptr: nobody offers it
    void SignOut();                                         // of all other services
    void BeginLoginTimer();
    void HoldLoginTimer(); // in this frame: a question of ours waits for the player

    // Called by the connections.
    void OnLoginSuccess();
    void OnLoginFailed(OrdovaService::ResponseCode code, std::optional<LoginProviderError> providerError = {},
                       std::optional<Engine::DateTime> maintenanceTime = {});
    void OnGameDataResponseReceived();

    void SaveLoginProviderToPrefs(LoginProvider provider);               // the next start uses it at once
    static std::string GetProviderLocalizedName(LoginProvider provider); // "": a guest

    void OnFrame() override;

private:
    WebApiConnection &Connection() const;

    std::map<LoginProvider, Maker> mMakers;
    std::map<LoginProvider, std::unique_ptr<ILoginConnection>> mConnections;
    double mTimerEnd = 0; // moment of real time in seconds; 0: it doesn't run
    bool mTimedOut = false;
};

} // namespace Ordova
