#include "ai/AiLevelDownload.h"
#include "ai/VantikAgent.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "engine/net/HttpClient.h"

namespace Ordova {

void DownloadAILevels(WebApiConnection &connection) {
    connection.World().Get<LoginCoordinator>().LoginSuccess.Add(&connection, [&connection] {
        const std::string address = connection.Config.ContentHost + "aiuser/AiLevels.xml";
        connection.World().Get<Engine::HttpClient>().Get(
            connection, {address}, [](const Engine::HttpAnswer &answer) {
                if (!answer.Succeeded()) return;
                if (auto table = AiPresiceLevelOverridable::Read(answer.Body))
                    VantikAgent::OverridableAiLevels() = std::move(*table);
            });
    });
}

} // namespace Ordova
