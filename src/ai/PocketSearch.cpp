/*
 * Turns one ball into a list of shots at it. For each pocket it spreads a fan of lines, asks the
 * caller's function for a cue ball place on each, and keeps those on which the cue ball can meet
 * the ball. A kept line counts as a pot with a cost or, where the ball would not drop, as a mere
 * contact of infinite cost. The list is in order of pocket and line, not of cost, so a caller who
 * wants the cheapest has to sort it.
 */
#include "ai/PocketSearch.h"
#include "foundation/Extensions.h"
#include <algorithm>
#include <limits>
#include <numeric>

namespace Ordova {
using Engine::Vector3;
using TransformExtensions::Get2DPosition;
constexpr int Lines = 20;             // of a fan
constexpr double FanBeyondPocket = 8; // degrees by which it is wider than the pocket
constexpr double JawSpace = 0.1;      // units that stay free between a ball and the jaws
constexpr double DistanceCost = 2;    // for each unit that the ball has to roll; a degree of cut costs 1
constexpr double FollowCost = 30;
constexpr int CueBall = 0;

PocketSearch::PocketSearch(GameType game, const PocketSight &sight)
    : mTable(TableGeometry::Of(game)), mPockets(mTable.Pockets()), mSight(sight) {}

std::vector<AgentTargetData> PocketSearch::GetTargets(const BallPlaces &balls, int ball,
                                                      const CueBallFor &from) const {
    const Vector3 place = *balls[ball];
    std::vector<int> order(mPockets.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {}, [&](int i) { return Engine::Length(mPockets[i].Centre - place); });

    std::vector<AgentTargetData> targets;
    for (const int pocket : order) {
        const Vector3 mouth = mPockets[pocket].Mouth, out = mPockets[pocket].Out;
        // Half the mouth's width, at right angles to Out. Added to and taken from toMouth it gives
        // the two ends of the mouth, and the angle between them is how wide the ball sees the
        // pocket.
        const Vector3 half = Vector3(out.z, 0, -out.x) * (mPockets[pocket].Shape.Mouth / 2);
        const Vector3 toMouth = Get2DPosition(mouth - place);
        const double distance = Engine::Length(toMouth),
                     fan = Engine::Angle(toMouth - half, toMouth + half) + FanBeyondPocket;
        for (int line = 0; line < Lines; ++line) {
            // The integer division makes the lines alternate: the factors are 0, -1, 1, -2, 2 and
            // so on to -10. With a fan of 20 degrees that is a step of 1 degree, from -10 to 9.
            const double aside = (line + 1) / 2 * fan / Lines * (line % 2 > 0 ? -1 : 1);
            const Vector3 way = TransformExtensions::RotateYDegree(toMouth / distance, aside);
            const std::optional<Vector3> cueBall = from(balls, ball, -way);
            if (!cueBall) continue;
            AgentTargetData target{
                .Ball = ball, .Pocket = pocket, .BallToPocket = distance, .DropPos = *cueBall};
            target.TargetPos = place - way * 2. * mTable.BallRadius;
            const Vector3 run = target.TargetPos - *cueBall;
            target.CueToBall = Engine::Length(run);
            target.ShotAngle = Engine::Angle(run, way);
            if (target.ShotAngle >= PocketSight::WidestCut ||
                !CanHitFromSpecificPosition(balls, ball, *cueBall, target.TargetPos))
                continue;
            target.IsPocketable = IsDirectlyPocketable(balls, ball, mPockets[pocket], way);
            target.FollowsIntoPocket = mTable.PocketAhead(*cueBall, run / target.CueToBall).has_value();
            // A cut of 30 degrees with 10 units to roll costs 30 + 2 * 10 = 50; if the cue ball
            // would follow into a pocket, 80.
            target.Cost = target.IsPocketable ? target.ShotAngle + DistanceCost * distance +
                                                    (target.FollowsIntoPocket ? FollowCost : 0)
                                              : std::numeric_limits<double>::infinity();
            targets.push_back(target);
        }
    }
    return targets;
}

bool PocketSearch::CanHitFromSpecificPosition(const BallPlaces &balls, int ball, Vector3 cueBall,
                                              Vector3 target) const {
    const double x = mTable.Length / 2 - mTable.BallRadius, z = mTable.Width / 2 - mTable.BallRadius;
    // The cue ball's centre can't come nearer to a cushion than its radius, so a ball that touches
    // a cushion can't be met from that cushion's side.
    return std::abs(target.x) <= x && std::abs(target.z) <= z &&
           mSight.IsWayFree(balls, cueBall, target, BallSet().set(ball).set(CueBall));
}

bool PocketSearch::IsDirectlyPocketable(const BallPlaces &balls, int ball,
                                        const TableGeometry::Pocket &pocket, Vector3 way) const {
    const Vector3 place = *balls[ball], toGoal = Get2DPosition(pocket.Goal(place) - place);
    // The mouth is narrower for a ball that comes at a slant. With a mouth of 5 and a radius of 1,
    // the line may miss the goal by 2.5 - 1 - 0.1 = 1.4 units straight on, but at 60 degrees to
    // Out only by 1.25 - 1.1 = 0.15.
    const double along = dot(toGoal, way), aside = Engine::Length(toGoal - way * along),
                 opening = pocket.Shape.Mouth * dot(way, pocket.Out) / 2 - mTable.BallRadius - JawSpace;
    return along > 0 && aside < opening &&
           mSight.IsWayFree(balls, place, place + way * along, BallSet().set(ball).set(CueBall));
}

} // namespace Ordova
