#pragma once
#include "engine/core/Event.h"
#include "protocol/live/RuleRecords.h"

namespace Engine {
class SceneObject;
}

namespace Ordova {
inline namespace UI {

// The judge of one discipline. One lives for one match. For each shot: BeginTurn; SetBreakShot if it opens
// the rack; reports from the balls while they move; EndTurn once they rest; then the verdict can be read
// until the next BeginTurn. Balls are handed over as their scene objects.
class IGameRules {
public:
    Engine::Event<> OnScoreUpdated; // inside EndTurn, before the turn passes; likewise the next
    Engine::Event<> OnTurnPassed;   // the other player is next

    virtual ~IGameRules() = default;

    virtual void BeginTurn() = 0; // reads from the players whose turn it is, and forgets the last shot
    virtual void EndTurn() = 0;   // adds what only the whole shot shows, settles score and groups
    virtual bool HasLostTurn() const = 0; // the other player is next
    virtual bool IsFaul() const = 0;
    virtual bool IsGameOver() const = 0;
    virtual void EndGame() = 0; // writes Win and Lost into the players
    virtual void SetBreakShot(bool isBreakshot) = 0;
    virtual int GetFoulType() const = 0; // in the discipline's own enumeration; 0: none
    // What the foul was: told to the player who made it, or about him.
    virtual std::string GetFoulText(bool toPlayer) const = 0;
    // What the player at the table has to do. His turn need not have begun.
    virtual std::string GetTask() const = 0;
    virtual bool IsRackedAgain() const { return false; } // after that foul the balls are set up anew
    virtual void ResetTable() = 0;                       // the balls were racked again
    virtual bool CanHitBall(const Engine::SceneObject &ball) const = 0; // first, by the player at the table
    virtual void StartLowestIndicator() {}                              // marks the ball to hit, in nine-ball
    virtual bool CanPlayerConcede() const { return false; }             // whoever plays at this device, now
    virtual void BallsAreRestingNow() {}                                // again after a ball was put back

    // Told by the balls, in the order in which things happen.
    virtual void OnCueBallHit(Engine::SceneObject &other, Engine::SceneObject &striker) = 0;
    // The cue ball lay touching that ball, and the stroke doesn't drive into it.
    virtual void OnPlayedAwayFrom(Engine::SceneObject &) {}
    virtual void OnBallPocketed(Engine::SceneObject &ball) = 0;
    virtual void OnCueBallPocketed() = 0;
    virtual void OnBallJumpOffTable(Engine::SceneObject &ball) = 0;
    virtual void OnCueBallJumpOffTable() = 0;
    virtual void OnCueBallHitRails() = 0;
    virtual void OnBallHitRails(Engine::SceneObject &ball) = 0; // in carom the cue balls too

    virtual bool IsBreakShot() const = 0;

    // How things stand, for the game server and the other device; and what they say of it.
    virtual OrdovaNetwork::RuleRecord GetRuleData() const = 0;
    virtual void UpdateRuleData(const OrdovaNetwork::RuleRecord &record) = 0; // another game's is ignored
    virtual void UpdateTurnData() = 0; // the turn went to somebody: reads again to whom
};

} // namespace UI
} // namespace Ordova
