#pragma once
#include "engine/math/Math.h"
#include "protocol/live/WireTypes.h"
#include <span>

namespace Ordova {
inline namespace UI {

struct LyingBall { // of snooker, at rest on the table
    Engine::Vector3 Place{0};
    OrdovaNetwork::SnookerBallType BallType = OrdovaNetwork::SnookerBallType::None;
};

// Which balls the cue ball can reach from where it lies. All balls have one radius.
class OnTableExtensions {
public:
    // Can the cue ball pass the ball on its left and on its right, touching it and nothing else on the way?
    // With AcceptSameTypeBlocking balls of the same type aren't in the way.
    static bool IsBothSidesHittable(Engine::Vector3 whiteBall, const LyingBall &ball,
                                    std::span<const LyingBall> balls, double radius,
                                    bool AcceptSameTypeBlocking);
    // The same for one way: from there to reachPosition.
    static bool IsBallsDirectlyColliding(Engine::Vector3 fromBall, const LyingBall &toBall,
                                         Engine::Vector3 reachPosition, std::span<const LyingBall> balls,
                                         double radius, bool AcceptSameTypeBlocking);
};

} // namespace UI
} // namespace Ordova
