/*
 * Keeps a developer's challenges in a file of the user folder and reads them back, taking the
 * game's own content while that file doesn't exist.
 */
#include "devtools/ChallengeFile.h"
#include "engine/storage/Files.h"
#include "foundation/Logger.h"
#include <optional>

namespace Ordova {

std::filesystem::path ChallengeFile::Path() {
    return Engine::UserFolder() / CHALLENGE_FILE_NAME;
}

std::optional<ChallengeData> ChallengeFile::Read() {
    const bool isEdited = std::filesystem::exists(Path());
    // As soon as the edited file exists it alone counts: a damaged one gives no challenges, not
    // the game's.
    const auto text = isEdited ? Engine::ReadFile(Path()) : Engine::ReadContent("challenges.json");
    auto data = ChallengeData::Read(text.value_or(""));
    if (!data)
        Logger::LogError("Exception at ChallengeEditor.ReadChallengeDataFile: no challenges in " +
                         Path().string());
    return data;
}

bool ChallengeFile::Write(const ChallengeData &data) {
    if (Engine::WriteFile(Path(), data.Write())) return true;
    Logger::LogError("Exception at ChallengeEditor.WriteToChallengeDataFile: can't write " + Path().string());
    return false;
}

} // namespace Ordova
