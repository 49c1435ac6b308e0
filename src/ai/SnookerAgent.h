#pragma once
#include "ai/PocketAgent.h"

namespace Ordova {

// Plays six-red, too.
class SnookerAgent : public PocketAgent {
public:
    void BeginFreeBallTurn() override;

protected:
    Verdict Judge(ShotOutcome &shot) const override;

private:
    Engine::Routine SelectFreeBall();
};

} // namespace Ordova
