#pragma once
#include "ai/PocketAgent.h"

namespace Ordova {

class EightBallAgent : public PocketAgent {
protected:
    Verdict Judge(ShotOutcome &shot) const override;
};

} // namespace Ordova
