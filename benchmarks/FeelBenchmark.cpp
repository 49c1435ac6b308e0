#include "Benchmark.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "table/TableSimulation.h"

// How the tables play: figures to look at while tuning content/tables. Each shot is the same at every run.
namespace {
using namespace Ordova;
using Engine::Vector3;
constexpr double FullPower = 209; // units a second, as V2Cue::MaxPower

OrdovaNetwork::HitBallData Shot(double heading, double power, double height = 0) {
    return {{std::cos(heading), 0, std::sin(heading)}, {0, height, 0}, power};
}

double LagLengths(GameType type) {
    const TableData &data = TableData::Of(type);
    TableSimulation table(data);
    table.Place({{-data.Geometry.Length / 4, data.Geometry.BallRadius, data.Geometry.Width * 0.3}});
    table.Strike(0, Shot(0, FullPower));
    double way = 0;
    while (!table.Solver.AtRest()) {
        const Vector3 from = table.Solver.Spheres[0].Position;
        table.Step();
        way += Engine::Length(table.Solver.Spheres[0].Position - from);
    }
    return way / data.Geometry.Length;
}
const Benchmark LagPool("feel-lag-pool", "table lengths, 4 to 5",
                        [] { return LagLengths(GameType::EightBall); });
const Benchmark LagSnooker("feel-lag-snooker", "table lengths, 4 to 5",
                           [] { return LagLengths(GameType::Snooker); });
const Benchmark LagCarom("feel-lag-carom", "table lengths, 4 to 5",
                         [] { return LagLengths(GameType::Carom); });

// How far the cue ball comes back after a full hit half a metre away.
double DrawBack() {
    const TableData &data = TableData::Of(GameType::EightBall);
    TableSimulation table(data);
    const double radius = data.Geometry.BallRadius;
    table.Place({{-20, radius, 0}, {-12, radius, 0}});
    table.Strike(0, Shot(0, FullPower * 0.25, -0.66));
    table.Play();
    return -12 - 2 * radius - table.Solver.Spheres[0].Position.x;
}
const Benchmark Draw("feel-draw", "units back, quarter power, low cue", DrawBack);

// Breaks with all that the cue of a beginner gives (V2Cue::PowerOf), from anywhere behind the line.
double GoodBreaks(GameType type) {
    constexpr int shots = 2000;
    constexpr double power = 179.6;
    Engine::Random::Seed(1);
    const TableData &data = TableData::Of(type);
    TableSimulation table(data);
    int good = 0;
    for (int shot = 0; shot < shots; ++shot) {
        const auto racked = data.RackByHand(Engine::Random::Bits());
        std::vector<Vector3> places;
        for (const std::string &name : data.BallNames) places.push_back(racked.at(name));
        places[0].z = Engine::Random::Range(-5., 5.);
        table.Place(places);
        const double heading = std::atan2(-places[0].z, places[1].x - places[0].x);
        table.Strike(0, Shot(heading + Engine::Random::Range(-0.01, 0.01), power));
        table.Play();
        int potted = 0;
        for (size_t ball = 1; ball < places.size(); ++ball) potted += table.TakenBy(int(ball)) > 0;
        good += potted > 0;
    }
    return 100. * good / shots;
}
const Benchmark EightBallBreak("feel-break-eight-ball", "of 100 breaks pot a ball, 40 to 50",
                               [] { return GoodBreaks(GameType::EightBall); });
const Benchmark NineBallBreak("feel-break-nine-ball", "of 100 breaks pot a ball, 45 to 55",
                              [] { return GoodBreaks(GameType::NineBall); });

// The width, across its way, in which a rolling ball falls into a pocket that it runs straight at.
double PocketWidth(GameType type, size_t pocket, double speed) {
    const TableData &data = TableData::Of(type);
    const auto hole = data.Geometry.Pockets()[pocket];
    const Vector3 across{-hole.Out.z, 0, hole.Out.x};
    TableSimulation table(data);
    int falls = 0;
    for (int i = -60; i <= 60; ++i) {
        Vector3 from = hole.Mouth - hole.Out * 6. + across * (i * 0.02);
        from.y = data.Geometry.BallRadius;
        table.Place({from});
        Engine::Sphere &ball = table.Solver.Spheres[0];
        ball.Velocity = hole.Out * speed;
        ball.AngularVelocity = Vector3(hole.Out.z, 0, -hole.Out.x) * (speed / ball.Radius);
        table.Play(2);
        falls += table.TakenBy(0) > 0;
    }
    return falls * 0.02 / (2 * data.Geometry.BallRadius);
}
const Benchmark PoolCorner("feel-pocket-pool-corner", "balls wide at medium speed",
                           [] { return PocketWidth(GameType::EightBall, 0, 60); });
const Benchmark PoolSide("feel-pocket-pool-side", "balls wide at medium speed",
                         [] { return PocketWidth(GameType::EightBall, 1, 60); });
const Benchmark SnookerCorner("feel-pocket-snooker-corner", "balls wide at medium speed",
                              [] { return PocketWidth(GameType::Snooker, 0, 60); });
const Benchmark SnookerSide("feel-pocket-snooker-side", "balls wide at medium speed",
                            [] { return PocketWidth(GameType::Snooker, 1, 60); });
} // namespace
