#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {

// Says what is to be done at a table that somebody plays alone, and sees whether it was: a challenge, or
// the tutorial's lesson. It lays out the balls and stands in for a judge.
//
// The states of a match with a task (ChallengeStates.h) call HideBalls when a step of it begins, and
// UpdateStepState whenever the balls rest: once before the first shot, then after each. Pots and balls that
// leave the table come by the game manager's events.
class TableTask : public VantikBehaviour {
public:
    virtual void HideBalls() = 0;
    // Lays out the step, or judges the shot. Hands the player the cue if the step goes on.
    virtual void UpdateStepState() = 0;

    virtual bool TakesShots() const { return true; }
    virtual bool IsDone() const { return false; } // no shot follows, though balls may still roll
    virtual bool CanHitBall(const Engine::SceneObject &) const { return true; } // may it be aimed at?
    virtual void CueBallCollision(Engine::SceneObject & /*other*/, Engine::SceneObject & /*cueBall*/) {}
    virtual void BallRailCollision(Engine::SceneObject &) {}
    // Key of the question to who wants to leave, when he loses more than the game.
    virtual const char *QuestionToLeave() const { return nullptr; }
};

} // namespace Ordova
