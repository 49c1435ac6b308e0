#pragma once
#include "ai/PocketAgent.h"

namespace Ordova {

class EightBallAgent : public PocketAgent {
protected:
    Verdict Judge(ShotOutcome &shot) const override;
    Engine::RoutineOf<bool> ComesTrue(AgentShotStats shot) override; // and no miss moves the 8 too early

private:
    OrdovaNetwork::EightBallType TypeOf(int ball) const;
    bool MovesEight(const ShotOutcome &shot) const; // while it isn't on
    BallSet BallsOnFor(OrdovaNetwork::EightBallType group, const BallPlaces &balls) const;
};

} // namespace Ordova
