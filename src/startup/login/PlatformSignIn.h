#pragma once
#include "startup/login/LoginConnection.h"

namespace Ordova {

// The account that the player has with the platform. This one has none: it says so in the next frame, and a
// guest plays.
class PlatformSignIn : public LoginConnection {
public:
    explicit PlatformSignIn(WebApiConnection &webConnection)
        : LoginConnection(webConnection, LoginProvider::Google) {}

    void SignIn() override;
    bool ReadyForConnection() const override { return false; }
    OrdovaService::MergeAccountRequest GetMergeRequest(bool mergeApproved) const override; // throws
};

} // namespace Ordova
