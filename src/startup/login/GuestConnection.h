#pragma once
#include "startup/login/LoginConnection.h"
#include <filesystem>
#include <optional>

namespace Ordova {

// Logs in whoever sits at this device, without asking him anything.
class GuestConnection : public LoginConnection {
public:
    explicit GuestConnection(WebApiConnection &webConnection)
        : LoginConnection(webConnection, LoginProvider::Guest) {}

    bool ReadyForConnection() const override { return true; }
    OrdovaService::LoginRequest GetLoginRequest() const override;
};

// By what the backend knows the guest of this device: a secret, made at the first start. Whoever has it has
// his account, so that only the user of this machine can read it, and only logins and merges of accounts send
// it.
std::string GuestIdentity();
// The file that holds it, if it is empty, after a full disk for example: somebody new would take his place.
std::optional<std::filesystem::path> LostGuestIdentity();

} // namespace Ordova
