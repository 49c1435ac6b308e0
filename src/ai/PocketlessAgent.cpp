#include "ai/PocketlessAgent.h"
#include "foundation/Extensions.h"
#include "match/V2VantikGameManager.h"
#include "table/TableGeometry.h"
#include <algorithm>

namespace Ordova {
using Engine::Vector3;
constexpr double ContactStep = 4, WidestContact = 80; // degrees
constexpr size_t MostRoutes = 12;                     // that are measured

// ---- Where the cue ball is to meet the first ball ----

AgentShotStats PocketlessAgent::ShotFor(const Route &route) const {
    const BallPlaces balls = Balls();
    const Vector3 ball = *balls[route.Ball], back = Engine::Normalized(CueBallPlace() - ball);
    const int other = 3 - mCueBallIndex - route.Ball;
    const double apart = 2 * TableGeometry::Of(Match().TheGameType).BallRadius;
    AgentShotStats shot;
    shot.CueTarget = ball + TransformExtensions::RotateYDegree(back, route.Contact) * apart;
    shot.DegreePos = ball;
    shot.MissDistance = Engine::Length(*balls[other] - ball);
    shot.Power = std::min(route.Way.Steps / VantikAgentStats::PowerSteps, MaxPower());
    shot.Spin = route.Way.Spin;
    shot.IsToScore = true;
    shot.Ease = route.Chance;
    return shot;
}

AgentShotStats PocketlessAgent::GetPlainShot() const {
    Route half{0, 30, {16}}; // degrees, of a half-ball contact
    const BallSet on = BallsOn();
    while (half.Ball < 2 && !on[half.Ball]) ++half.Ball; // the last one is the red
    return ShotFor(half);
}

// ---- The search ----

Engine::Routine PocketlessAgent::GenerateShot() {
    std::vector<Route> routes = co_await FindRoutes();
    std::ranges::stable_sort(routes, std::greater(), &Route::Chance);
    if (!routes.empty()) Found(ShotFor(routes.front()));
    routes.resize(std::min(routes.size(), MostRoutes));

    double best = 0;
    for (Route &route : routes) {
        const ShotOutcome outcome =
            co_await Try(ShotFor(route), ShotTrial::End::Rest, ShotTrial::Care::Exact);
        if (outcome.FirstBall != route.Ball || !Scores(outcome) || outcome.IsBallLost) continue;
        const double chance = co_await MeasureChance(route);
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
            for (double at = -WidestContact; at <= WidestContact; at += ContactStep) {
                const Route route{ball, at, way};
                const bool succeeds = co_await Succeeds(route);
                contacts.push_back({ball, at, way, double(succeeds)});
            }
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
    const double reach = std::max(MissAngle(ShotFor(route).MissDistance), 2 * ContactStep);
    double weights = 0, scores = 0;
    for (const Route &near : contacts) {
        const double weight = std::max(0., 1 - std::abs(near.Contact - route.Contact) / reach);
        weights += weight;
        scores += weight * near.Chance;
    }
    return scores / weights;
}

Engine::RoutineOf<bool> PocketlessAgent::Succeeds(Route route, double miss) {
    const AgentShotStats shot = ShotFor(route);
    const ShotOutcome outcome = co_await Try(shot, ShotTrial::End::SecondBall, ShotTrial::Care::Quick, miss);
    co_return outcome.FirstBall == route.Ball &&Scores(outcome);
}

// With misses as this level makes them.
Engine::RoutineOf<double> PocketlessAgent::MeasureChance(Route route) {
    constexpr double least = 1; // degrees
    const double most = std::max(MissAngle(ShotFor(route).MissDistance), least);
    int scores = 1; // without a miss
    for (const double share : LikelyMisses) {
        const bool succeeds = co_await Succeeds(route, share * most);
        scores += succeeds;
    }
    co_return double(scores) / (1 + std::size(LikelyMisses));
}

} // namespace Ordova
