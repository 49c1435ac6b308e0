#pragma once
#include "backend/ResponseResult.h"
#include "protocol/LoginRequest.h"
#include <functional>

namespace OrdovaService {
struct LoginResponse;
struct MergeAccountRequest;
} // namespace OrdovaService
namespace Ordova {

// One way to say who the player is: as a guest, or with an account of another service. LoginCoordinator makes
// one of each provider when it is first needed, and keeps it.
class ILoginConnection {
public:
    // The next request adds this provider to the account that is logged in. Set before GetLoginRequest, and
    // taken back after it.
    bool IsLinkAccount = false;

    virtual ~ILoginConnection() = default;
    virtual bool IsAvailable() const { return true; } // false: it can't work on this device
    // Lets the player sign in there. Ends with LoginCoordinator::SendLoginRequest, or with OnLoginFailed.
    virtual void SignIn() = 0;
    virtual void SignOut() {} // of the other service; the next login asks there again
    // Lets him sign in only to learn who he is there, for linking accounts. "": he didn't.
    using UserIdHandler = std::function<void(const std::string &userId)>;
    virtual void GetUserId(UserIdHandler told) { told(""); }
    virtual bool ReadyForConnection() const = 0; // signed in: a request can be made
    virtual void RetryConnection() = 0;          // asked instead, when it isn't
    virtual OrdovaService::LoginRequest GetLoginRequest() const = 0;
    virtual OrdovaService::MergeAccountRequest GetMergeRequest(bool mergeApproved) const = 0;
    // The backend's answer to either. Leads to one call of OnLoginSuccess or OnLoginFailed.
    virtual void
    LoginResponse(const OrdovaService::ResponseResult<OrdovaService::LoginResponse> &response) = 0;
};

} // namespace Ordova
