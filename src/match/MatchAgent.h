#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {

// The computer's player, as the match calls it. It plays with the match's cue and makes its shots through
// V2VantikGameManager::ApplyHitCueBall, as a person at another device would. Each of these starts a routine
// and returns at once; StopAll ends them.
class MatchAgent : public VantikBehaviour {
public:
    virtual void BeginNormalTurn() = 0;
    virtual void BeginRepositionTurn() = 0; // places the cue ball, then ends the placement
    virtual void BeginFreeBallTurn() = 0;   // nominates a free ball
};

} // namespace Ordova
