/*
 * Declares the snooker player as a pocket player with its own judgement, preferences, places for
 * the ball in hand, break and choice of a free ball.
 */
#pragma once
#include "ai/PocketAgent.h"
#include "match/rules/SnookerRules.h"

namespace Ordova {

// Plays six-red, too.
class SnookerAgent : public PocketAgent {
public:
    void BeginFreeBallTurn() override;

protected:
    // Changes the shot it is given: colours that are due go back to their spots in shot.Balls.
    Verdict Judge(ShotOutcome &shot) const override;
    Preference GetPreference() const override; // where any colour is on, the dearest
    Engine::RoutineOf<Plan> PlanInHand() override;
    std::optional<Engine::Vector3> GetDropPlace(const BallPlaces &balls, int ball,
                                                Engine::Vector3 back) const override;

private:
    const SnookerRules &Rules() const;
    const V2SnookerBall &Ball(int number) const;
    void ReturnColours(ShotOutcome &shot, bool isFoul) const;
    BallSet BallsOnAfter(const BallPlaces &balls, bool redPotted) const;
    Engine::Routine SelectFreeBall();
    bool IsPackWhole() const; // nobody has broken yet
    // Side is 1 or -1, the sign of z; empty if no place is free.
    std::optional<Plan> GetBreak(double side) const;
};

} // namespace Ordova
