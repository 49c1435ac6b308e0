#include "ai/PocketlessAgent.h"
#include "foundation/Extensions.h"
#include "table/TableGeometry.h"
#include "match/V2VantikGameManager.h"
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
    shot.Power = std::min(route.Way.Steps / 32, MaxPower());
    shot.Spin = route.Way.Spin;
    shot.IsToScore = true;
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
    const BallSet on = BallsOn();
    std::vector<Route> routes;
    for (const Stroke &way : Strokes())
        for (int ball = 0; ball < int(Balls().size()); ++ball) {
            const double miss = on[ball] ? MissAngle(ShotFor({ball}).MissDistance) : 0;
            std::vector<Route> contacts;
            for (double at = -WidestContact; on[ball] && at <= WidestContact; at += ContactStep) {
                Route route{ball, at, way};
                const AgentShotStats shot = ShotFor(route);
                const ShotOutcome outcome =
                    co_await Try(shot, ShotTrial::End::SecondBall, ShotTrial::Care::Quick);
                route.Chance = outcome.FirstBall == ball && Scores(outcome);
                contacts.push_back(route);
            }
            for (const Route &route : contacts) { // its neighbours count, too
                if (route.Chance == 0) continue;
                double sum = 0, scores = 0;
                for (const Route &near : contacts) {
                    const double reach = std::max(miss, 2 * ContactStep);
                    const double share = std::max(0., 1 - std::abs(near.Contact - route.Contact) / reach);
                    sum += share;
                    scores += share * near.Chance;
                }
                routes.push_back(route);
                routes.back().Chance = scores / sum;
            }
        }
    std::ranges::stable_sort(routes, std::greater(), &Route::Chance);
    if (!routes.empty()) Found(ShotFor(routes.front()));
    routes.resize(std::min(routes.size(), MostRoutes));

    double best = 0;
    for (Route &route : routes) {
        const AgentShotStats shot = ShotFor(route);
        const ShotOutcome outcome = co_await Try(shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
        if (outcome.FirstBall != route.Ball || !Scores(outcome) || outcome.IsBallLost) continue;
        const double chance = co_await MeasureChance(route);
        const double value = chance * (1 + PositionValue(outcome.Balls));
        if (value <= best) continue;
        best = value;
        Found(shot);
    }
}

// By misses as this level makes them.
Engine::RoutineOf<double> PocketlessAgent::MeasureChance(Route route) {
    static constexpr double misses[] = {-0.5, -0.28, -0.12, 0.12, 0.28, 0.5}; // evenly likely ones
    constexpr double least = 1;                                               // degrees
    const double miss = std::max(MissAngle(ShotFor(route).MissDistance), least), aim = route.Contact;
    double scores = 1; // without a miss
    for (const double share : misses) {
        route.Contact = aim + share * miss;
        const AgentShotStats shot = ShotFor(route);
        const ShotOutcome outcome = co_await Try(shot, ShotTrial::End::SecondBall, ShotTrial::Care::Quick);
        scores += outcome.FirstBall == route.Ball && Scores(outcome);
    }
    co_return scores / (1 + std::size(misses));
}

} // namespace Ordova
