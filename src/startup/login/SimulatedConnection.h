#pragma once
#include "startup/login/LoginConnection.h"

namespace Ordova {

// Accounts with a name, for whoever develops the game: ./play --login NAME. The server at home knows them by
// a secret in the name's own data folder, as it does guests.
class SimulatedConnection : public LoginConnection {
public:
    SimulatedConnection(WebApiConnection &webConnection, std::string name)
        : LoginConnection(webConnection, LoginProvider::Simulated), mName(std::move(name)) {}

    bool ReadyForConnection() const override { return true; }
    OrdovaService::LoginRequest GetLoginRequest() const override;

private:
    const std::string mName;
};

} // namespace Ordova
