/*
 * Fetches a file from the content host at each login and hands its text to the caller's function.
 * A failed download only leaves a line in the log, and take isn't called then.
 */
#include "backend/ContentDownload.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "engine/net/HttpClient.h"
#include "foundation/Logger.h"

namespace Ordova {

static void Complain(const std::string &address, const Engine::HttpAnswer &answer) {
    // Status 0 means that no HTTP answer came, so the transport's own error text is the only
    // reason there is.
    const std::string why = answer.Status ? "status " + std::to_string(answer.Status) : answer.Error;
    const bool isNone = answer.Status == 404; // no host needs to have it
    (isNone ? Logger::Log : Logger::LogWarning)("Download failed: " + address + ": " + why, LogLevel::Always);
}

void DownloadAtLogin(WebApiConnection &connection, const std::string &path,
                     std::function<bool(const std::string &text)> take) {
    connection.World().Get<LoginCoordinator>().LoginSuccess.Add(&connection, [&connection, path, take] {
        // The address is put together at login, not at registration, so it uses the host
        // configured by then.
        const std::string address = connection.Config.ContentHost + path;
        connection.World().Get<Engine::HttpClient>().Get(
            connection, {address}, [address, take](const Engine::HttpAnswer &answer) {
                if (!answer.Succeeded()) return Complain(address, answer);
                if (!take(answer.Body)) Logger::LogWarning("Can't be read: " + address);
            });
    });
}

} // namespace Ordova
