#pragma once
#include "foundation/MatchKinds.h"
#include <optional>
#include <string>
#include <vector>

namespace Ordova {

// How well the computer plays against people of some strength.
struct AiPreciseLevel {
    std::string LevelName;                // for the log
    int MinimumElo = 0, MaximumElo = 0;   // of the person; both included
    double MissAngle = 0;                 // degrees by which a ball it aims at strays from its line
    double MissAt(double distance) const; // the same over so many units: the farther, the smaller
};

struct GameLevel {
    std::vector<AiPreciseLevel> AiLevels;
};

// The table of all levels: one list for every discipline, or one each. The file content/ai/AiLevels.xml is
// the built-in one; another in the same format can replace it.
struct AiPresiceLevelOverridable {
    bool OverrideForGameTypes = false;
    std::vector<GameLevel> GameTypedLevels; // in the order of GameType; only if they override
    GameLevel GlobalGameLevel;

    // None if the text is damaged, has numbers that can't be, or leaves a discipline without any level.
    static std::optional<AiPresiceLevelOverridable> Read(const std::string &xml);
    static AiPresiceLevelOverridable BuiltIn();

    // The first level whose band holds the whole part of the Elo; the first of all if none does.
    const AiPreciseLevel &LevelFor(GameType game, double elo) const;

private:
    const std::vector<AiPreciseLevel> &LevelsOf(size_t game) const {
        return (OverrideForGameTypes ? GameTypedLevels.at(game) : GlobalGameLevel).AiLevels;
    }
};

} // namespace Ordova
