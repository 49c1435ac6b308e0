#include "table/V2BallIndicatorController.h"
#include "foundation/Logger.h"

namespace Ordova {
using Engine::Vector3;

void V2BallIndicatorController::EnableIndicators(const std::vector<Vector3> &positions,
                                                 double renderScaleMultiplier) {
    if (positions.size() > BallIndicators.size())
        Logger::LogWarning("Wanted intacator count higher than we have, something wrong.");
    for (size_t i = 0; i < std::min(positions.size(), BallIndicators.size()); ++i)
        BallIndicators[i]->EnableIndicator(positions[i], renderScaleMultiplier);
}

void V2BallIndicatorController::EnableIndicator(Vector3 position, double renderScaleMultiplier) {
    for (auto &indicator : BallIndicators)
        if (!indicator->IsEnabled()) return indicator->EnableIndicator(position, renderScaleMultiplier);
    Logger::Log("There is none available indicator.");
}

void V2BallIndicatorController::DisableIndicators() {
    for (auto &indicator : BallIndicators) indicator->DisableIndicator();
}

} // namespace Ordova
