#pragma once
#include "ai/PocketAgent.h"
#include "match/rules/SnookerRules.h"

namespace Ordova {

// Plays six-red, too.
class SnookerAgent : public PocketAgent {
public:
    void BeginFreeBallTurn() override;

protected:
    Verdict Judge(ShotOutcome &shot) const override;

private:
    const SnookerRules &Rules() const;
    const V2SnookerBall &Ball(int number) const;
    void ReturnColours(ShotOutcome &shot, bool isFoul) const;
    BallSet BallsOnAfter(const BallPlaces &balls, bool redPotted) const;
    Engine::Routine SelectFreeBall();
};

} // namespace Ordova
