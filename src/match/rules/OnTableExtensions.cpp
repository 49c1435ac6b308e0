/*
 * Finds out by geometry alone whether the cue ball has a free straight way to a ball.
 * IsBothSidesHittable asks IsBallsDirectlyColliding about both edges of the target, and that one
 * tests the balls through IsInTheWay; true means that nothing blocks.
 */
#include "match/rules/OnTableExtensions.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using Engine::Vector3;

namespace {
bool IsInTheWay(Vector3 from, Vector3 to, Vector3 ball, double radius) {
    const Vector3 way = to - from;
    const double share = dot(ball - from, way) / dot(way, way);
    if (share <= 0) return false; // behind, though it may touch
    // Way from 0 to 10, radius 1: a ball at 4 and 1.5 aside has share 0.4 and blocks, as 1.5 < 2.
    // One at 13 is measured from the end, 3 away, and doesn't.
    return Engine::Length(from + way * std::min(share, 1.) - ball) < 2 * radius;
}
} // namespace

bool OnTableExtensions::IsBothSidesHittable(Vector3 whiteBall, const LyingBall &ball,
                                            std::span<const LyingBall> balls, double radius,
                                            bool AcceptSameTypeBlocking) {
    const Vector3 aside = Engine::Normalized(cross(ball.Place - whiteBall, Engine::Up)) * 2. * radius;
    return IsBallsDirectlyColliding(whiteBall, ball, ball.Place + aside, balls, radius,
                                    AcceptSameTypeBlocking) &&
           IsBallsDirectlyColliding(whiteBall, ball, ball.Place - aside, balls, radius,
                                    AcceptSameTypeBlocking);
}

bool OnTableExtensions::IsBallsDirectlyColliding(Vector3 fromBall, const LyingBall &toBall,
                                                 Vector3 reachPosition, std::span<const LyingBall> balls,
                                                 double radius, bool AcceptSameTypeBlocking) {
    return std::ranges::none_of(balls, [&](const LyingBall &ball) {
        // The target is recognised by its exact place, so pass it as it stands in the list.
        const bool allowed =
            ball.Place == toBall.Place || (AcceptSameTypeBlocking && ball.BallType == toBall.BallType);
        return !allowed && IsInTheWay(fromBall, reachPosition, ball.Place, radius);
    });
}

} // namespace UI
} // namespace Ordova
