/*
 * Judges by plain geometry which balls can roll into which pockets. Line checks one ball and one
 * pocket; GetTargetsInHand collects what it finds for all allowed balls, and GetTargets keeps of
 * these only the ones that the cue ball can reach from its place at a cut that is not too wide.
 * IsWayFree does the checking for both parts of the way, from cue ball to ball and from ball to
 * pocket. Nothing is remembered between calls: the balls are handed in each time.
 */
#include "ai/PocketSight.h"
#include <algorithm>

namespace Ordova {
using Engine::Vector3;
constexpr double JawGive = 0.15; // units beside a pocket's free opening where a ball still drops off the jaw
constexpr double LeastOpening = 0.1;
constexpr int CueBall = 0;

PocketSight::PocketSight(GameType game) : mTable(TableGeometry::Of(game)), mPockets(mTable.Pockets()) {}

bool PocketSight::IsWayFree(const BallPlaces &balls, Vector3 from, Vector3 to, BallSet except) const {
    const Vector3 way = to - from;
    const double length = Engine::Length(way), apart = 2 * mTable.BallRadius;
    const Vector3 ahead = way / length;
    for (size_t i = 0; i < balls.size(); ++i) {
        if (!balls[i] || except[i]) continue;
        const Vector3 off = *balls[i] - from;
        const double along = dot(off, ahead);
        // Balls level with the start or behind it don't count, since the rolling ball moves away
        // from them.
        if (along <= 0) continue;
        // Past the end, the distance to the end point counts. With a radius of 1 and a way of 10,
        // a ball 11 ahead and 1 aside is in the way (1 + 1 < 4), one 13 ahead is not (9 + 1).
        const Vector3 beside = off - ahead * std::min(along, length);
        if (dot(beside, beside) < apart * apart) return false;
    }
    return true;
}

// The direction must have length 1, or the projections are wrong. Distance is what the cue ball's
// centre travels until the balls touch: with a radius of 1 and a ball 10 ahead, 8 units if it is
// met full and 10 - sqrt(4 - 1), about 8.27, if it lies 1 unit aside.
PocketSight::Contact PocketSight::FirstContact(const BallPlaces &balls, Vector3 cueBall,
                                               Vector3 direction) const {
    const double apart = 2 * mTable.BallRadius;
    Contact first;
    for (size_t i = 1; i < balls.size(); ++i) {
        if (!balls[i]) continue;
        const Vector3 off = *balls[i] - cueBall;
        const double along = dot(off, direction), beside = dot(off, off) - along * along;
        if (along <= 0 || beside >= apart * apart) continue;
        const double distance = along - std::sqrt(apart * apart - beside);
        if (distance < first.Distance) first = {int(i), distance};
    }
    return first;
}

std::optional<AgentTargetData> PocketSight::Line(const BallPlaces &balls, int ball, size_t pocket) const {
    const TableGeometry::Pocket &hole = mPockets[pocket];
    const Vector3 place = *balls[ball], goal = hole.Goal(place), mouth{goal.x, place.y, goal.z},
                  way = mouth - place;
    const double distance = Engine::Length(way);
    const Vector3 ahead = way / distance;
    // With a mouth of 5 and a radius of 1 this is 1.65 straight on, 0.4 at 60 degrees to Out, and
    // at 70 degrees about 0.005, which is below LeastOpening: no pot.
    const double opening = hole.Shape.Mouth * dot(ahead, hole.Out) / 2 - mTable.BallRadius + JawGive;
    if (opening < LeastOpening) return {};
    BallSet except;
    except.set(ball).set(CueBall);
    if (!IsWayFree(balls, place, mouth, except)) return {};

    AgentTargetData target{ball, int(pocket)};
    target.TargetPos = place - ahead * 2. * mTable.BallRadius;
    target.BallToPocket = distance;
    // By how many degrees the ball may stray: an opening of 1 allows 5.7 degrees over 10 units,
    // but only 2.9 over 20.
    target.Tolerance = std::atan(opening / distance) * Engine::RadiansToDegrees;
    return target;
}

// Works out the costs anew each time, so the angle and the distances have to be filled in before.
// A cut of 20 degrees, 10 units to the pocket and 15 to the ball make 20 + 2 * 10 + 15 = 55.
static void SortByCost(std::vector<AgentTargetData> &targets) {
    for (AgentTargetData &target : targets)
        target.Cost = target.ShotAngle + 2 * target.BallToPocket + target.CueToBall;
    std::ranges::stable_sort(targets, {}, &AgentTargetData::Cost);
}

std::vector<AgentTargetData> PocketSight::GetTargetsInHand(const BallPlaces &balls, BallSet allowed) const {
    std::vector<AgentTargetData> found;
    for (size_t ball = 0; ball < balls.size(); ++ball)
        for (size_t pocket = 0; allowed[ball] && balls[ball] && pocket < mPockets.size(); ++pocket)
            if (const auto target = Line(balls, int(ball), pocket)) found.push_back(*target);
    SortByCost(found);
    return found;
}

std::vector<AgentTargetData> PocketSight::GetTargets(const BallPlaces &balls, Vector3 cueBall,
                                                     BallSet allowed) const {
    // These were sorted without regard to the cue ball. Its distance and the cut are filled in
    // below, which changes the costs, so they are sorted once more at the end.
    std::vector<AgentTargetData> found = GetTargetsInHand(balls, allowed);
    std::erase_if(found, [&](AgentTargetData &target) {
        const Vector3 run = target.TargetPos - cueBall;
        target.CueToBall = Engine::Length(run);
        target.ShotAngle = Engine::Angle(run, *balls[target.Ball] - target.TargetPos);
        BallSet except;
        except.set(target.Ball).set(CueBall);
        return target.ShotAngle > WidestCut || !IsWayFree(balls, cueBall, target.TargetPos, except);
    });
    SortByCost(found);
    return found;
}

} // namespace Ordova
