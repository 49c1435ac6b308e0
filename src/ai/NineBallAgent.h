/*
 * Plays nine-ball with PocketAgent's search and stroke, adding its own judgement.
 */
#pragma once
#include "ai/PocketAgent.h"

namespace Ordova {

class NineBallAgent : public PocketAgent {
protected:
    Verdict Judge(ShotOutcome &shot) const override;
};

} // namespace Ordova
