#include "challenges/ChallengeDownload.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "engine/net/HttpClient.h"

namespace Ordova {

void DownloadChallengeData(WebApiConnection &connection) {
    connection.World().Get<LoginCoordinator>().LoginSuccess.Add(&connection, [&connection] {
        const std::string address = connection.Config.ContentHost + "challengedata/android/challengedata";
        connection.World().Get<Engine::HttpClient>().Get(
            connection, {address}, [&connection](const Engine::HttpAnswer &answer) {
                if (answer.Succeeded()) connection.DownloadedChallengeData = answer.Body;
            });
    });
}

std::optional<ChallengeData> DownloadedChallenges(const Engine::World &world) {
    const std::string &text = world.FindComponent<WebApiConnection>()->DownloadedChallengeData;
    return text.empty() ? std::nullopt : ChallengeData::Read(text);
}

} // namespace Ordova
