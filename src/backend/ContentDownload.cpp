#include "backend/ContentDownload.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "engine/net/HttpClient.h"

namespace Ordova {

void DownloadAtLogin(WebApiConnection &connection, const std::string &path,
                     std::function<void(const std::string &text)> take) {
    connection.World().Get<LoginCoordinator>().LoginSuccess.Add(&connection, [&connection, path, take] {
        connection.World().Get<Engine::HttpClient>().Get(connection, {connection.Config.ContentHost + path},
                                                         [take](const Engine::HttpAnswer &answer) {
                                                             if (answer.Succeeded()) take(answer.Body);
                                                         });
    });
}

} // namespace Ordova
