#pragma once
#include "foundation/MatchKinds.h"

namespace Ordova {

// What the player wants to play.
struct MatchChoice {
    GameType Discipline = GameType::EightBall;
    MatchType Kind = MatchType::VersusAI; // or Practice, or Hotseat
    int Level = 2;                        // of the computer: 0 to 5, the best

    static constexpr int Levels = 6;

    // Of the player, as long as he has no account: the computer plays at the level that his Elo chooses.
    double Elo() const { return 650 + 300 * Level; }
};

} // namespace Ordova
