#pragma once
#include "table/V2BallIndicator.h"

namespace Ordova {

// The rings of a table, as many as it has. Positions are those of the drawn balls.
class V2BallIndicatorController : public VantikBehaviour {
public:
    std::vector<Engine::Ref<V2BallIndicator>> BallIndicators;

    void EnableIndicators(const std::vector<Engine::Vector3> &positions, double renderScaleMultiplier);
    void EnableIndicator(Engine::Vector3 position, double renderScaleMultiplier); // one more
    void DisableIndicators();
};

} // namespace Ordova
