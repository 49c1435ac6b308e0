/*
 * Finds a shot that scores and plays it with the cue. ChooseRoute searches only if
 * CategorizePosition reports that it found none: FindRoutes runs quick trials over strokes, balls
 * on and contact angles, and the most forgiving routes are then tried exactly and measured with
 * misses. Whatever is chosen is handed on through Found, a later call standing for a better shot.
 * Action turns the cue to the shot and shows its spin and power; an agent that poses as a person
 * first makes some detours.
 */
#include "ai/PocketlessAgent.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "match/V2VantikGameManager.h"
#include "table/SynchronizedCollisionMarker.h"
#include "table/TableGeometry.h"
#include "table/V2AimHelper.h"
#include "table/V2Cue.h"
#include <algorithm>

namespace Ordova {
using Engine::Vector3;
constexpr double ContactStep = 4, WidestContact = 80; // degrees
constexpr size_t MostCandidates = 30; // that are tried: one of the first few nearly always scores
constexpr size_t MostRoutes = 12;     // that are measured

void PocketlessAgent::Initialize(const VantikAgentStats &stats, V2VantikPlayer &player) {
    VantikAgent::Initialize(stats, player);
    // The tracer is made for one type of game, and Trace relies on it being there, so this has to
    // run before any search.
    mTracer = std::make_unique<CueBallTracer>(Match().TheGameType);
}

// ---- The search ----

Engine::Routine PocketlessAgent::GenerateShot() {
    LookAtTable();
    const bool found = co_await CategorizePosition();
    if (!found) co_await ChooseRoute();
}

CueBallTracer::Path PocketlessAgent::Trace(const AgentShotStats &shot,
                                           const CueBallTracer::Limits &limits) const {
    return mTracer->Trace(mBalls, mCueBallIndex, MakeHit(shot, shot.CueTarget), limits);
}

Engine::RoutineOf<bool> PocketlessAgent::TakeIfTrue(AgentShotStats shot) {
    const ShotOutcome outcome = co_await Try(shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
    // The balls on are looked up last, so FirstBall serves as an index only once Scores holds.
    const bool scores =
        Scores(outcome) && !outcome.IsCueBallLost && !outcome.IsBallLost && BallsOn()[outcome.FirstBall];
    if (scores) Found(shot);
    co_return scores;
}

// The first candidate that comes true is taken, so the costs decide which shot is played, not only
// how soon it is found. Equal costs keep the order in which the caller listed them.
Engine::RoutineOf<bool> PocketlessAgent::TakeIfTrue(std::vector<ShotCandidate> candidates) {
    std::ranges::stable_sort(candidates, {}, &ShotCandidate::Cost);
    candidates.resize(std::min(candidates.size(), MostCandidates));
    for (const ShotCandidate &candidate : candidates) {
        const bool found = co_await TakeIfTrue(candidate.Shot);
        if (found) co_return true;
    }
    co_return false;
}

// The cap is applied here, before the trials, so that they run with the power that can really be
// played.
double PocketlessAgent::PowerOf(double steps) const {
    return std::min(steps / VantikAgentStats::PowerSteps, MaxPower());
}

// ---- The stroke ----

Engine::Routine PocketlessAgent::Action(AgentShotStats shot, double yaw) {
    constexpr double hold = 1, spinShown = 0.8, powerShown = 0.5; // seconds
    if (PosesAsPerson()) co_await ApplyNoiseMovement(shot, yaw);
    // Wherever the detours have left the cue, this brings it back to the yaw of the shot, so they
    // change nothing about the stroke.
    co_await RotateCueToTarget(yaw, GetActionTime());
    co_await Engine::Seconds(hold);
    PoseCue(yaw, 0, shot.Spin);
    co_await Engine::Seconds(spinShown);
    PoseCue(yaw, shot.Power, shot.Spin);
    co_await Engine::Seconds(powerShown);
}

Engine::Routine PocketlessAgent::ApplyNoiseMovement(AgentShotStats shot, double yaw) {
    constexpr double hold = 1; // seconds
    const std::vector<AgentNoiseMove> moves = GenerateNoiseMovement();
    // Drawn once for all moves, so that offsets of the same sign lead to the same side of the
    // shot.
    const double side = Engine::Random::Range(0, 2) * 2 - 1;
    for (const AgentNoiseMove &move : moves) {
        co_await Engine::Seconds(move.DelayBeforeAction);
        if (!move.DirectRotate) {
            co_await RotatePreciseAimNoise(move.ActionTime, move.RotateHelperToSecondaryBall);
            continue;
        }
        const double aside = side * move.CueRotationOffset * GetCueRotationAngleModifier(shot.CueTarget);
        co_await RotateCueToTarget(yaw + aside, move.ActionTime);
        co_await Engine::Seconds(hold);
    }
}

// The drawn way of the cue ball, after the ball that it meets, sweeps towards the second ball or away from
// it.
Engine::Routine PocketlessAgent::RotatePreciseAimNoise(double seconds, bool towardsSecondary) {
    constexpr double stepsASecond = 60;
    const V2AimHelper &helper = *Match().Cue->AimHelperLine;
    const Vector3 ghost = helper.Marker->SimulatedMarker->Transform.Position();
    // Measured once, before the sweep. The direction then stays the same for all its frames, even
    // if the line passes the second ball.
    const double off =
        Engine::SignedAngle(helper.AimHelperDirection, *Seen()[mSecondaryTargetBall] - ghost, Engine::Up);
    // Turning the cue one way swings the cue ball's way after the contact the other way: further
    // to the right, a contact on the right gets thinner and the cue ball is bent off less. So for
    // a second ball at -10 degrees the step is positive to get towards it and negative to get
    // away.
    const double step = ((off < 0) == towardsSecondary ? 1 : -1) * GetCueRotationAngleModifier(ghost);
    for (double time = 0; time < seconds; time += World().FrameTime()) {
        // Scaled by the frame time, so that the speed doesn't depend on the frame rate: with a
        // step of 0.1 the cue turns 6 degrees a second.
        mYaw += step * stepsASecond * World().FrameTime();
        PoseCue(mYaw, 0, {0, 0});
        co_await Engine::NextFrame();
    }
}

// Makes the detours finer the farther away the target is, where a small turn already moves the
// contact a lot. For balls 2 units wide the factor is about 0.2 at a distance of 20 and 0.1 at 40.
double PocketlessAgent::GetCueRotationAngleModifier(Vector3 target) const {
    const double apart = 2 * TableGeometry::Of(Match().TheGameType).BallRadius;
    return 2 * std::atan2(apart, Engine::Length(target - CueBallPlace()));
}

// ---- If no trace scores: where the cue ball is to meet the first ball ----

AgentShotStats PocketlessAgent::ShotFor(const Route &route) const {
    const BallPlaces balls = Balls();
    const Vector3 ball = *balls[route.Ball], back = Engine::Normalized(CueBallPlace() - ball);
    const double apart = 2 * TableGeometry::Of(Match().TheGameType).BallRadius;
    AgentShotStats shot;
    // The cue ball's centre at the contact, one ball's width from the other centre. A contact of 0
    // degrees meets the ball full; at 30 the centre is half a width aside (sin 30 = 0.5), a
    // half-ball hit; towards 90 it would only graze.
    shot.CueTarget = ball + TransformExtensions::RotateYDegree(back, route.Contact) * apart;
    shot.Power = PowerOf(route.Way.Steps);
    shot.Spin = route.Way.Spin;
    shot.IsToScore = true;
    // Comes last, when the target, power and spin of the shot are set.
    SetMiss(shot, route.Ball);
    return shot;
}

// Needs no trial: it takes the first ball on and strikes it at a fixed contact and power, whether
// that scores or not.
AgentShotStats PocketlessAgent::GetPlainShot() const {
    Route half{0, 30, {16}}; // degrees, of a half-ball contact
    const BallSet on = BallsOn();
    while (half.Ball < 2 && !on[half.Ball]) ++half.Ball; // the last one is the red
    return ShotFor(half);
}

Engine::Routine PocketlessAgent::ChooseRoute() {
    std::vector<Route> routes = co_await FindRoutes();
    std::ranges::stable_sort(routes, std::greater(), &Route::Chance);
    // The best guess is handed on before the measuring, so that there is a shot even if none of
    // the routes passes the exact trials below.
    if (!routes.empty()) Found(ShotFor(routes.front()));
    routes.resize(std::min(routes.size(), MostRoutes));

    double best = 0;
    for (Route &route : routes) {
        // The search stopped at the second ball and was quick. Only a run to rest shows whether
        // the route holds and where the balls end up, which PositionValue needs.
        const ShotOutcome outcome =
            co_await Try(ShotFor(route), ShotTrial::End::Rest, ShotTrial::Care::Exact);
        if (outcome.FirstBall != route.Ball || !Scores(outcome) || outcome.IsBallLost) continue;
        const double chance = co_await MeasureChance(route);
        // Position counts only as far as the shot is likely to score: a chance of 0.6 with a
        // position of 0.5 gives 0.9, less than a certain shot with a position of 0, which gives 1.
        const double value = chance * (1 + PositionValue(outcome.Balls));
        if (value <= best) continue;
        best = value;
        route.Chance = chance;
        Found(ShotFor(route));
    }
}

// All that score. Their neighbours tell how much each forgives.
Engine::RoutineOf<std::vector<PocketlessAgent::Route>> PocketlessAgent::FindRoutes() {
    const BallSet on = BallsOn();
    const int balls = int(Balls().size());
    std::vector<Route> found;
    for (const Stroke &way : Strokes())
        for (int ball = 0; ball < balls; ++ball) {
            if (!on[ball]) continue;
            std::vector<Route> contacts;
            // 41 contacts, from -80 to 80 degrees, for each stroke and ball on, and a trial for
            // each: a smaller step or more strokes make the search longer in proportion.
            for (double at = -WidestContact; at <= WidestContact; at += ContactStep) {
                const Route route{ball, at, way};
                const bool succeeds = co_await Succeeds(route);
                contacts.push_back({ball, at, way, double(succeeds)});
            }
            // A copy on purpose: ShareAround has to read plain ones and zeros from the contacts,
            // not shares that were already worked out for their neighbours.
            for (Route route : contacts) {
                if (route.Chance == 0) continue;
                route.Chance = ShareAround(route, contacts);
                found.push_back(route);
            }
        }
    co_return found;
}

// Of the contacts that score, the nearer the weightier.
double PocketlessAgent::ShareAround(const Route &route, const std::vector<Route> &contacts) const {
    // At least 8 degrees, so that the contacts next to it always count, with a weight of 1 - 4 / 8
    // = 0.5. If one of the two scores and the other doesn't, the share is (1 + 0.5) / (1 + 0.5 +
    // 0.5) = 0.75.
    const double reach = std::max(MissOf(ShotFor(route)), 2 * ContactStep);
    double weights = 0, scores = 0;
    for (const Route &near : contacts) {
        const double weight = std::max(0., 1 - std::abs(near.Contact - route.Contact) / reach);
        weights += weight;
        scores += weight * near.Chance;
    }
    // Can't divide by zero as long as the route is one of the contacts, since its own weight is 1.
    return scores / weights;
}

// Another ball in the way makes the route fail even if the shot scores, because the contact would
// then not be the one that was meant.
Engine::RoutineOf<bool> PocketlessAgent::Succeeds(Route route, double miss) {
    const AgentShotStats shot = ShotFor(route);
    const ShotOutcome outcome = co_await Try(shot, ShotTrial::End::SecondBall, ShotTrial::Care::Quick, miss);
    co_return outcome.FirstBall == route.Ball &&Scores(outcome);
}

// With misses as this level makes them.
Engine::RoutineOf<double> PocketlessAgent::MeasureChance(Route route) {
    constexpr double least = 1; // degrees
    // Even a level that hardly misses is tested with 1 degree, or a route that only just works
    // would look as good as a wide one.
    const double most = std::max(MissOf(ShotFor(route)), least);
    // Counted without a trial, so this may only be called for a route that has already scored
    // without a miss, as ChooseRoute sees to. With two sides, of which one still scores, the
    // chance is 2 / 3.
    int scores = 1; // without a miss
    for (const int side : Sides) {
        const bool succeeds = co_await Succeeds(route, side * most);
        scores += succeeds;
    }
    co_return double(scores) / (1 + std::size(Sides));
}

} // namespace Ordova
