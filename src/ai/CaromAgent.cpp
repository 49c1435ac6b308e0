#include "ai/CaromAgent.h"

namespace Ordova {

std::span<const PocketlessAgent::Stroke> CaromAgent::Strokes() const {
    static constexpr double follow = 0.5, draw = -0.6;
    static const Stroke strokes[] = {{9}, {16}, {16, {0, draw}}, {16, {0, follow}}, {22}};
    return strokes;
}

double CaromAgent::PositionValue(const BallPlaces &balls) const {
    constexpr double weight = 0.4, far = 40; // units
    const int first = mCueBallIndex == 0 ? 1 : 0, second = 3 - mCueBallIndex - first;
    return weight * (1 - Engine::Clamp01(Engine::Length(*balls[first] - *balls[second]) / far));
}

} // namespace Ordova
