#include "challenges/ChallengeDownload.h"
#include "backend/ContentDownload.h"
#include "backend/WebApiConnection.h"

namespace Ordova {

void DownloadChallengeData(WebApiConnection &connection) {
    DownloadAtLogin(connection, "challengedata/android/challengedata",
                    [&connection](const std::string &text) { connection.DownloadedChallengeData = text; });
}

std::optional<ChallengeData> DownloadedChallenges(const Engine::World &world) {
    const std::string &text = world.FindComponent<WebApiConnection>()->DownloadedChallengeData;
    return text.empty() ? std::nullopt : ChallengeData::Read(text);
}

} // namespace Ordova
