#pragma once
#include "outside_services/SocialNetwork.h"
#include "startup/login/DeepLinkData.h"
#include "startup/login/LoginConnection.h"

namespace Ordova {

// The account that the player has in a social network.
class FacebookConnection : public LoginConnection {
public:
    explicit FacebookConnection(WebApiConnection &webConnection)
        : LoginConnection(webConnection, LoginProvider::Facebook) {}

    bool IsAvailable() const override;
    void SignIn() override;
    void SignOut() override;
    bool ReadyForConnection() const override;
    OrdovaService::LoginRequest GetLoginRequest() const override;
    void GetUserId(UserIdHandler told) override;

    OrdovaService::DeepLinkData FacebookDeepLinkData; // of the link that opened the game, from his login on

protected:
    void OnGameDataReceived() override;

private:
    SocialNetwork &Network() const;
    void LogIn(std::function<void(SocialNetwork::Answer)> answered); // asks him, unless he is logged in
    void OnLogin(SocialNetwork::Answer answer);

    bool mHasCancelled = false; // the first time he is asked once more
};

} // namespace Ordova
