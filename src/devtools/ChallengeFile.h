#pragma once
#include "challenges/ChallengeData.h"
#include <filesystem>
#include <optional>

namespace Ordova {

// "challengeData.txt" in the data folder: the challenges that a developer edits and tries. Until he has saved
// one, they are those that come with the game, whose own file never changes.
class ChallengeFile {
public:
    static constexpr const char *CHALLENGE_FILE_NAME = "challengeData.txt";
    static std::filesystem::path Path();

    static std::optional<ChallengeData> Read();   // none, and a word in the log: damaged, or it can't be read
    static bool Write(const ChallengeData &data); // false, with a word in the log: the old one stays
};

} // namespace Ordova
