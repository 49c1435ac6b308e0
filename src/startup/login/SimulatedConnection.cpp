#include "startup/login/SimulatedConnection.h"
#include "backend/contracts/AccountData.h"
#include "startup/login/GuestConnection.h"
#include <stdexcept>

namespace Ordova {
using namespace OrdovaService;

LoginRequest SimulatedConnection::GetLoginRequest() const {
    LoginRequest request = LoginConnection::GetLoginRequest();
    request.GuestLoginData = GuestLoginData{GuestIdentity()};
    request.GoogleLoginData = GoogleLoginData{.AccessToken = {}, .Email = {}, .GoogleId = mName};
    request.Source = "Simulated";
    return request;
}
MergeAccountRequest SimulatedConnection::GetMergeRequest(bool) const {
    throw std::logic_error("there is no account to merge with");
}

} // namespace Ordova
