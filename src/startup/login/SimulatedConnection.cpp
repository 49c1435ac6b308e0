#include "startup/login/SimulatedConnection.h"
#include "startup/login/GuestConnection.h"

namespace Ordova {
using namespace OrdovaService;

LoginRequest SimulatedConnection::GetLoginRequest() const {
    LoginRequest request = LoginConnection::GetLoginRequest();
    request.GuestLoginData = GuestLoginData{GuestIdentity()};
    request.GoogleLoginData = GoogleLoginData{.AccessToken = {}, .Email = {}, .GoogleId = mName};
    request.Source = "Simulated";
    return request;
}

} // namespace Ordova
