#pragma once
#include "ai/PocketlessAgent.h"

namespace Ordova {

class CaromAgent : public PocketlessAgent {
protected:
    std::span<const Stroke> Strokes() const override;
    bool Scores(const ShotOutcome &shot) const override { return shot.SecondBall >= 0; }
    double PositionValue(const BallPlaces &balls) const override; // both object balls close together
};

} // namespace Ordova
