/*
 * Identifies the guest by a random secret kept in a file of the user's folder, and adds it to the
 * login request. GuestIdentity reads that file or makes it.
 */
#include "startup/login/GuestConnection.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Files.h"
#include "foundation/Extensions.h"
#include "foundation/Logger.h"

namespace Ordova {
using namespace OrdovaService;

LoginRequest GuestConnection::GetLoginRequest() const {
    LoginRequest request = LoginConnection::GetLoginRequest();
    request.GuestLoginData = GuestLoginData{GuestIdentity()};
    request.Source = "GuestAndroid";
    return request;
}

static std::filesystem::path File() {
    return Engine::UserFolder() / "guest";
}
// No value means that the file couldn't be read, "" that it holds nothing but blanks;
// LostGuestIdentity reports only the second.
static std::optional<std::string> Stored() { // an editor may have added a line end
    const auto text = Engine::ReadFile(File());
    return text ? std::optional(std::string(OtherExtensions::Trim(*text))) : std::nullopt;
}
std::optional<std::filesystem::path> LostGuestIdentity() {
    return Stored() == "" ? std::optional(File()) : std::nullopt;
}

std::string GuestIdentity() {
    const auto file = File();
    const std::string fresh = Engine::RandomHex(64);
    std::error_code error; // then it can't be written either
    // An empty file has to go first, or it would stand in the way of the new one.
    if (LostGuestIdentity()) std::filesystem::remove(file, error);
    if (const auto known = Stored(); known && !known->empty()) return *known;
    if (Engine::MakeSecretFile(file, fresh)) return fresh;
    // Another game was quicker.
    if (const auto known = Stored(); known && !known->empty()) return *known;
    Logger::LogError("The next start begins anew: who you are can't be written to " + file.string());
    // Handed out even if it wasn't stored, so that this login can still go on.
    return fresh;
}

} // namespace Ordova
