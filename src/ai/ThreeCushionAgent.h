#pragma once
#include "ai/PocketlessAgent.h"

namespace Ordova {

class ThreeCushionAgent : public PocketlessAgent {
protected:
    std::span<const Stroke> Strokes() const override;
    bool Scores(const ShotOutcome &shot) const override;
};

} // namespace Ordova
