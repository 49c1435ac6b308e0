#include "startup/login/PlatformSignIn.h"
#include "backend/LoginCoordinator.h"
#include "backend/contracts/AccountData.h"
#include <stdexcept>

namespace Ordova {

void PlatformSignIn::SignIn() {
    WebConnection.After(0, [this] {
        WebConnection.World().Get<LoginCoordinator>().OnLoginFailed(
            OrdovaService::ResponseCode::GoogleFail, LoginProviderError::GoogleAuthenticationFailed);
    });
}
OrdovaService::MergeAccountRequest PlatformSignIn::GetMergeRequest(bool) const {
    throw std::logic_error("there is no account to merge with");
}

} // namespace Ordova
