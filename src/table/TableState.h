#pragma once
#include "engine/core/Ref.h"
#include "foundation/MatchKinds.h"
#include <vector>

namespace Engine {
class SceneObject;
}

namespace Ordova {

// What everybody at a table goes by: which game is played, with which balls, and whether they lie still. The
// table's parts (TableMatch), judge and states (JudgedMatch, PlayedMatch) look at the same one.
struct TableState {
    using Ball = Engine::Ref<Engine::SceneObject>; // carries a V2Ball

    GameType TheGameType = GameType::EightBall;
    // At most one is true; none in a match against a remote player.
    bool IsTutorial = false, IsPractice = false, IsChallenge = false, IsVersusAI = false, IsHotseat = false;
    bool PocketlessGameType() const { return IsPocketless(TheGameType); }
    bool AmericanGameType() const { return IsPool(TheGameType); }
    bool IsSinglePlayer() const { return IsPractice || IsChallenge || IsTutorial; }
    bool IsOnline() const { return !IsSinglePlayer() && !IsVersusAI && !IsHotseat; }

    std::vector<Ball> Balls;           // in the table's order, the cue ball first
    bool AreBallsResting = false;      // all came to rest since the last shot or placement
    bool AreSnookerBallResting = true; // no colour waits to be put back
    bool IsNineBallResting = true;     // nor the 9
};

} // namespace Ordova
