#pragma once
#include "backend/ILoginConnection.h"
#include "backend/WebApiConnection.h"

namespace Ordova {

// What the connections of all providers have in common: after a login they make the player's session, and
// with the game data they start what lasts as long as it.
class LoginConnection : public ILoginConnection {
public:
    void SignIn() override;
    void RetryConnection() override;
    OrdovaService::LoginRequest GetLoginRequest() const override; // without who the player is
    OrdovaService::MergeAccountRequest GetMergeRequest(bool mergeApproved) const override;
    void LoginResponse(const OrdovaService::ResponseResult<OrdovaService::LoginResponse> &response) override;

protected:
    LoginConnection(WebApiConnection &webConnection, LoginProvider provider)
        : WebConnection(webConnection), mProvider(provider) {}

    virtual void OnGameDataReceived() {} // the last that a login gives

    WebApiConnection &WebConnection;

private:
    void BeginSession(const OrdovaService::LoginResponse &answer);
    void GameDataResponse(const OrdovaService::ResponseResult<OrdovaService::GameData> &response);

    const LoginProvider mProvider;
};

} // namespace Ordova
