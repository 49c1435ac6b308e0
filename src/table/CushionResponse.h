#pragma once
#include "table/TableData.h"

namespace Ordova {

// How a ball leaves a straight cushion: the speed of the plain bounce, but direction and spin as the curves
// have it. Pocket jaws, and balls that fly, keep the plain bounce.
class CushionResponse : public Engine::WallRule {
public:
    static constexpr double LeastRebound = 0.02; // share of the speed that always leads away from the cushion

    const PhysicsCurves *Curves = nullptr;    // none: the plain bounce
    double LossToAngleMultiplier = 1;         // scales the bend by running side spin
    double LossToAngleMultiplierBackward = 1; // and by reverse side spin
    double spinLoseMultiplier = 1;            // scales the side spin lost

    void Rebound(const Engine::WallImpact &impact, Engine::Vector3 &velocity,
                 Engine::Vector3 &spin) const override;
};

} // namespace Ordova
