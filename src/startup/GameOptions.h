#pragma once
#include "foundation/Languages.h"
#include "foundation/MatchKinds.h"
#include "foundation/ui/PanelType.h"
#include <cstdint>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

namespace Ordova {

// What the command line asks for.
struct GameOptions {
    std::optional<GameType> Discipline; // with Kind: straight into a match
    MatchType Kind = MatchType::Practice;
    std::optional<UI::PanelType> Screen; // of the lobby, opened with sample data
    std::filesystem::path Screenshot;    // write this picture and exit; needs no display
    double At = 1;                       // seconds of game time until then
    int Width = 0, Height = 0;           // pixels; 0: as suits the display
    std::filesystem::path Touches;       // see TouchScript
    std::optional<uint64_t> Seed;        // fixes every random draw
    bool HasDeveloperTools = false;
    std::string Login; // the name of an account on the server at home; empty: the usual one
    std::optional<LanguageSetting> Language; // chosen for the player
    std::string Backend; // address of a server that this run alone uses; empty: the usual one

    // For pictures and trials: somebody new plays, and nothing of this run is kept.
    bool IsSample() const;

    static const char *const Usage;
    static GameOptions Read(const std::vector<std::string> &arguments); // throws UsageError
};

// Says what was wrong, and what the choices are.
struct UsageError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

} // namespace Ordova
