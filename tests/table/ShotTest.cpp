#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "table/TableSimulation.h"
#include <cstdio>
#include <gmock/gmock.h>
using namespace Ordova;
using Engine::Vector3;

// Shots on tables without a scene: what a player relies on.
namespace {
const TableData &Pool = TableData::Of(GameType::EightBall), &Snooker = TableData::Of(GameType::Snooker),
                &Carom = TableData::Of(GameType::Carom);
constexpr double Soft = 25, Medium = 80, Hard = 200; // units a second

OrdovaNetwork::HitBallData Shot(double heading, double power, double side = 0, double height = 0) {
    const double h = heading * Engine::DegreesToRadians;
    return {{std::cos(h), 0, std::sin(h)}, {side, height, 0}, power};
}
double Heading(Vector3 v) {
    return std::atan2(v.z, v.x) * Engine::RadiansToDegrees;
}
// A table whose cloth never ends.
TableSimulation Endless(const TableData &table, const std::vector<Vector3> &balls) {
    TableSimulation simulation(table);
    Engine::StillGeometry plain;
    plain.Floors = {simulation.Solver.Still().Floors.front()};
    plain.Floors[0].MinX = plain.Floors[0].MinZ = -1e6;
    plain.Floors[0].MaxX = plain.Floors[0].MaxZ = 1e6;
    simulation.Solver.SetStill(plain);
    simulation.Place(balls);
    return simulation;
}
bool StepUntilBallsMeet(TableSimulation &table) {
    for (int i = 0; i < 20000; ++i) {
        table.Step();
        for (const auto &touch : table.Solver.Touches)
            if (touch.Kind == Engine::SphereTouch::OfSpheres) return true;
    }
    return false;
}
// Energy of all balls in play; a pocket's mouth slopes, so that its pull counts as height.
double Energy(const TableSimulation &table) {
    double energy = 0;
    for (const Engine::Sphere &b : table.Solver.Spheres) {
        if (!b.InPlay) continue;
        energy += 0.5 * glm::dot(b.Velocity, b.Velocity) +
                  0.2 * b.Radius * b.Radius * glm::dot(b.AngularVelocity, b.AngularVelocity) +
                  table.Solver.Gravity * (b.Position.y - b.Radius);
        if (b.Hole < 0) continue;
        const Engine::Hole &hole = table.Solver.Still().Holes[size_t(b.Hole)];
        energy -= hole.Slope * (glm::dot(b.Position - hole.Centre, hole.Out) + hole.MouthLength);
    }
    return energy;
}
std::string Bits(const TableSimulation &table) {
    std::string bits;
    for (const Engine::Sphere &b : table.Solver.Spheres)
        for (const double x : {b.Position.x, b.Position.y, b.Position.z}) {
            char text[32];
            std::snprintf(text, sizeof text, "%a ", x);
            bits += text;
        }
    return bits;
}
std::string PlayBreak(TableSimulation table) {
    table.Strike(0, Shot(0.3, Hard, 0.2, 0.3));
    table.Play();
    return Bits(table);
}
} // namespace

TEST(Shot, AimedAtTheGhostBallSendsTheBallAlongTheLineOfCentres) {
    const double R = Pool.Geometry.BallRadius;
    for (double cut = 0; cut <= 75; cut += 5)
        for (const double power : {Soft, Medium, Hard}) {
            const double c = cut * Engine::DegreesToRadians;
            const Vector3 ghost{12, R, 3}, ball = ghost + Vector3(std::cos(c), 0, std::sin(c)) * (2 * R);
            TableSimulation table = Endless(Pool, {{0, R, 3}, ball});
            table.Strike(0, Shot(0, power));
            ASSERT_TRUE(StepUntilBallsMeet(table));
            for (int i = 0; i < 300; ++i) table.Step();
            EXPECT_NEAR(Heading(table.Solver.Spheres[1].Position - ball), cut, 0.2) << power;
        }
}

TEST(Shot, PartsBallsAtARightAngleWhenItSlidesAndCarriesOnWhenItRolls) {
    const double R = Pool.Geometry.BallRadius;
    const std::vector<Vector3> halfBall{{-0.1, R, 0}, {2 * R * std::cos(Engine::Pi / 6), R, R}};
    TableSimulation sliding = Endless(Pool, halfBall);
    sliding.Solver.Spheres[0].AddImpulse({Medium, 0, 0});
    ASSERT_TRUE(StepUntilBallsMeet(sliding));
    EXPECT_NEAR(Engine::Angle(sliding.Solver.Spheres[0].Velocity, sliding.Solver.Spheres[1].Velocity), 90,
                3.5);

    TableSimulation rolling = Endless(Pool, halfBall);
    rolling.Solver.Spheres[0].Velocity = {Medium / 2, 0, 0};
    rolling.Solver.Spheres[0].AngularVelocity = {0, 0, -Medium / 2 / R};
    ASSERT_TRUE(StepUntilBallsMeet(rolling));
    for (int i = 0; i < 700; ++i) rolling.Step();
    EXPECT_NEAR(-Heading(rolling.Solver.Spheres[0].Velocity), 33, 2);
}

TEST(Shot, CountsATouchingBallOnlyIfItIsDrivenIntoIt) {
    const double R = Pool.Geometry.BallRadius;
    for (const double heading : {0., 60., 120., 180.}) {
        TableSimulation table = Endless(Pool, {{0, R, 0}, {2 * R, R, 0}});
        table.Strike(0, Shot(heading, Medium));
        size_t told = 0;
        for (int i = 0; i < 50; ++i, told += table.Solver.Touches.size()) table.Step();
        EXPECT_EQ(told, heading < 90 ? 1u : 0u) << heading;
    }
}

TEST(Shot, SlidesIntoARollAtFiveSeventhsOfItsSpeed) {
    TableSimulation table = Endless(Pool, {{0, Pool.Geometry.BallRadius, 0}});
    Engine::Sphere &ball = table.Solver.Spheres[0];
    ball.Drag = ball.AngularDrag = 0;
    ball.AddImpulse({Medium, 0, 0});
    do table.Solver.Step(Engine::World::StepLength);
    while (ball.Velocity.x + ball.Radius * ball.AngularVelocity.z > 1e-9);
    EXPECT_NEAR(ball.Velocity.x / Medium, 5. / 7, 0.001);
}

TEST(Shot, DrawFollowAndSideSpinDoWhatPlayersExpect) {
    const double R = Pool.Geometry.BallRadius;
    const auto wayAfterFullHit = [&](double height) {
        TableSimulation table = Endless(Pool, {{0, R, 0}, {10, R, 0}});
        table.Strike(0, Shot(0, Medium, 0, height));
        table.Play();
        return table.Solver.Spheres[0].Position.x - (10 - 2 * R);
    };
    EXPECT_LT(wayAfterFullHit(-0.66), -20);
    EXPECT_NEAR(wayAfterFullHit(0), 5, 5); // stops about there
    EXPECT_GT(wayAfterFullHit(0.66), 30);

    for (const TableData *data : {&Pool, &Carom}) {
        TableSimulation table(*data);
        const double radius = data->Geometry.BallRadius;
        table.Place({{0, radius, 0}});
        table.Strike(0, Shot(0, Medium, 0, -1.1)); // as low as the best cue lets him
        const Engine::Sphere &ball = table.Solver.Spheres[0];
        EXPECT_NEAR(ball.AngularVelocity.z * radius / ball.Velocity.x, 1.25, 1e-9); // of natural roll
    }

    const auto reboundAngle = [](double side) { // towards +x for running side spin
        TableSimulation table(Carom);
        table.Place({{0, Carom.Geometry.BallRadius, 0}});
        table.Strike(0, Shot(90, Medium, side));
        while (table.Solver.Touches.empty() && !table.Solver.AtRest()) table.Step();
        return 90 + Heading(table.Solver.Spheres[0].Velocity);
    };
    EXPECT_NEAR(reboundAngle(0), 0, 0.1);
    EXPECT_GT(reboundAngle(0.6), 10); // right-hand spin leaves to the right
    EXPECT_NEAR(reboundAngle(-0.6), -reboundAngle(0.6), 1e-6);
}

TEST(Shot, RunsFourToFiveLengthsAtFullPowerAndDiesCleanlyWhenSoft) {
    for (const TableData *data : {&Pool, &Snooker, &Carom}) {
        TableSimulation table(*data);
        const double R = data->Geometry.BallRadius;
        table.Place({{-data->Geometry.Length / 4, R, data->Geometry.Width * 0.3}});
        const Engine::Sphere &ball = table.Solver.Spheres[0];
        table.Strike(0, Shot(0, 209));
        double way = 0, slow = 0;
        while (!table.Solver.AtRest()) {
            const Vector3 from = ball.Position;
            table.Step();
            way += Engine::Length(ball.Position - from);
            slow += Engine::LengthSquared(ball.Velocity) < 10 ? Engine::World::StepLength : 0;
        }
        EXPECT_NEAR(way / data->Geometry.Length, 4.5, 0.6);
        EXPECT_LT(slow, 1);
        EXPECT_EQ(ball.Velocity, Vector3(0));
    }
}

TEST(Shot, GivesTheSameTableBitForBit) {
    const TableSimulation rack(Pool);
    const std::string first = PlayBreak(rack);
    TableSimulation used(Pool); // balls moved away and back
    used.Strike(0, Shot(10, Medium));
    used.Play();
    std::vector<Vector3> places;
    for (const Engine::Sphere &ball : rack.Solver.Spheres) places.push_back(ball.Position);
    used.Place(places);
    EXPECT_EQ(PlayBreak(used), first);

    GTEST_FLAG_SET(death_test_style, "threadsafe"); // starts the program anew
    EXPECT_EXIT((std::fputs(PlayBreak(rack).c_str(), stderr), std::exit(0)), testing::ExitedWithCode(0),
                testing::HasSubstr(first));
}

TEST(Rack, IsTightAndNeverBreaksTwiceAlike) {
    std::vector<std::string> breaks;
    for (const uint64_t seed : {1, 2, 1}) {
        TableSimulation table(Pool);
        std::vector<Vector3> places;
        const auto racked = Pool.RackByHand(seed);
        for (const std::string &name : Pool.BallNames) places.push_back(racked.at(name));
        for (size_t a = 1; a < places.size(); ++a)
            for (size_t b = a + 1; b < places.size(); ++b) {
                const double gap = Engine::Length(places[a] - places[b]) - 2 * Pool.Geometry.BallRadius;
                EXPECT_GT(gap, 0);
                if (gap < 0.1) { // neighbours share the blow
                    EXPECT_LT(gap, table.Solver.TouchGap);
                }
            }
        table.Place(places);
        table.Strike(0, Shot(0, Hard));
        table.Play();
        breaks.push_back(Bits(table));
    }
    EXPECT_NE(breaks[0], breaks[1]);
    EXPECT_EQ(breaks[0], breaks[2]);
}

// Full power with the cue that everybody has at first, from anywhere behind the line.
TEST(Rack, OpensWellForABeginnersCue) {
    struct Case {
        GameType Game;
        double Least, Most; // share of breaks that pot a ball
    };
    constexpr double power = 179.6; // see Aiming.BreaksHarderThanItShoots
    constexpr int breaks = 300;
    for (const Case &c : {Case{GameType::EightBall, 0.36, 0.54}, Case{GameType::NineBall, 0.40, 0.59}}) {
        const TableData &data = TableData::Of(c.Game);
        int good = 0;
        for (int shot = 0; shot < breaks; ++shot) {
            const auto racked = data.RackByHand(uint64_t(shot));
            std::vector<Vector3> places;
            for (const std::string &name : data.BallNames) places.push_back(racked.at(name));
            places[0].z = (shot % 11) - 5;
            const double aside = 0.06 * (shot % 7 - 3); // he aims as well as he can
            TableSimulation table(data);
            table.Place(places);
            table.Strike(0, Shot(Heading({22, 0, aside - places[0].z}), power));
            table.Play();
            bool potted = false;
            for (size_t ball = 1; ball < places.size(); ++ball) potted |= table.TakenBy(int(ball)) > 0;
            good += potted;
        }
        EXPECT_GT(double(good) / breaks, c.Least) << data.BallNames.size();
        EXPECT_LT(double(good) / breaks, c.Most) << data.BallNames.size();
    }
}

TEST(Shot, WinsNoEnergyLosesNoBallAndEnds) {
    Engine::Random::Seed(7);
    using Engine::Random;
    for (int shot = 0; shot < 600; ++shot) {
        const TableData &data = shot % 3 == 0 ? Pool : shot % 3 == 1 ? Snooker : Carom;
        TableSimulation table(data);
        table.Strike(0, Shot(Random::Range(-30., 30.), Random::Range(Soft, 209.), Random::Range(-0.8, 0.8),
                             Random::Range(-0.8, 0.8)));
        const double start = Energy(table);
        double energy = start;
        size_t inPlay = table.Solver.Spheres.size();
        int steps = 0;
        for (; steps < 40000 && !table.Solver.AtRest(); ++steps) {
            table.Step();
            const double now = Energy(table);
            size_t left = 0;
            for (const Engine::Sphere &ball : table.Solver.Spheres) left += ball.InPlay;
            if (left == inPlay) { // what is potted takes its share along
                ASSERT_LT(now, energy + 0.002 * start) << "shot " << shot << ", step " << steps;
            }
            inPlay = left;
            energy = now;
        }
        ASSERT_TRUE(table.Solver.AtRest()) << "shot " << shot;
        for (size_t i = 0; i < table.Solver.Spheres.size(); ++i) {
            const Engine::Sphere &ball = table.Solver.Spheres[i];
            const double x = std::abs(ball.Position.x), z = std::abs(ball.Position.z);
            ASSERT_TRUE(table.TakenBy(int(i)) >= 0 ||
                        (x < data.Geometry.Length / 2 && z < data.Geometry.Width / 2) ||
                        (ball.Hole >= 0 && !ball.OverHole))
                << "shot " << shot << ", ball " << i << " at " << ball.Position.x << ", " << ball.Position.z;
        }
    }
}

TEST(Pockets, TakeWhatARealPocketTakes) {
    struct Case {
        const TableData &Table;
        int Pocket;    // 1: corner, 2: side
        double Angle;  // of the way, from the pocket's axis
        double Offset; // across it, from the middle of the mouth
        double Speed;
        bool Falls;
    };
    for (const Case &c :
         {Case{Pool, 1, 0, 0, 12, true}, Case{Pool, 1, 0, 0, 150, true}, Case{Pool, 1, 30, 0, 90, true},
          Case{Pool, 1, 0, 0.9, 150, false}, Case{Pool, 2, 40, 0, 35, true}, Case{Pool, 2, 70, 0, 90, false},
          Case{Snooker, 1, 0, 0, 90, true}, Case{Snooker, 1, 0, 0.75, 90, false},
          Case{Snooker, 2, 0, 0, 35, true}, Case{Snooker, 2, 60, 0, 90, false}}) {
        const auto pocket = c.Table.Geometry.Pockets()[size_t(c.Pocket) - 1];
        const Vector3 across{-pocket.Out.z, 0, pocket.Out.x};
        const double a = c.Angle * Engine::DegreesToRadians;
        const Vector3 way = pocket.Out * std::cos(a) + across * std::sin(a), aside{-way.z, 0, way.x};
        Vector3 from = pocket.Mouth + aside * c.Offset - way * 3.;
        from.y = c.Table.Geometry.BallRadius;
        TableSimulation table(c.Table);
        table.Place({from});
        Engine::Sphere &ball = table.Solver.Spheres[0];
        ball.Velocity = way * c.Speed;
        ball.AngularVelocity = Vector3(way.z, 0, -way.x) * (c.Speed / ball.Radius);
        table.Play(0.7);
        EXPECT_EQ(table.TakenBy(0), c.Falls ? c.Pocket : -1)
            << c.Table.Geometry.Length << " " << c.Pocket << " " << c.Angle << " " << c.Offset << " "
            << c.Speed;
    }
}

TEST(Jump, OffTheTableEndsOnTheFloorOfTheRoom) {
    TableSimulation table(Carom);
    table.Place({{0, Carom.Geometry.BallRadius, 0}});
    table.Solver.Spheres[0].AddImpulse({100, 40, 0});
    table.Play();
    EXPECT_EQ(table.TakenBy(0), 0);
}

// ---- cushions ----
namespace {
struct Rebound {
    Vector3 Velocity, Spin;
};
Rebound OffCushion(Engine::WallImpact impact, double hop = 0) {
    CushionResponse response;
    response.Curves = &Carom.Curves;
    const Vector3 n = impact.Normal, v = impact.Velocity;
    Rebound r{v - n * (1.57 * glm::dot(v, n)) + Vector3(0, hop, 0), impact.Spin}; // the plain bounce
    response.Rebound(impact, r.Velocity, r.Spin);
    return r;
}
} // namespace

TEST(Cushion, NeverWinsEnergyNorTurnsABallBackIntoItself) {
    Engine::Random::Seed(3);
    const double R = Carom.Geometry.BallRadius;
    for (int i = 0; i < 20000; ++i) {
        const auto any = [](double most) { return Engine::Random::Range(-most, most); };
        Engine::WallImpact hit{i % 2 ? Vector3(1, 0, 0) : Vector3(0, 0, -1),
                               {any(200), 0, any(200)},
                               {any(500), any(500), any(500)},
                               R,
                               true};
        if (glm::dot(hit.Velocity, hit.Normal) > -0.01) continue;
        const Rebound r = OffCushion(hit);
        const auto energy = [&](Vector3 v, Vector3 w) {
            return glm::dot(v, v) + 0.4 * R * R * glm::dot(w, w);
        };
        ASSERT_LE(energy(r.Velocity, r.Spin), energy(hit.Velocity, hit.Spin) * (1 + 1e-9));
        ASSERT_GT(glm::dot(r.Velocity, hit.Normal), 0);
    }
}

TEST(Cushion, LeavesJawsAndFlyingBallsToThePlainBounce) {
    const double R = Carom.Geometry.BallRadius;
    const Vector3 into{30, 0, 40}, spin{0, 50, 0};
    for (const Engine::WallImpact &hit :
         {Engine::WallImpact{Engine::Normalized({-1, 0, -1}), into, spin, R, true},
          Engine::WallImpact{{0, 0, -1}, into, spin, R, false}}) {
        const Rebound r = OffCushion(hit);
        EXPECT_EQ(r.Velocity, into - hit.Normal * (1.57 * glm::dot(into, hit.Normal)));
        EXPECT_EQ(r.Spin, spin);
    }
}

// All four cushions answer alike, from both sides and with every spin, and a hop makes no rebound faster.
TEST(Cushion, TreatsMirrorImagesAlike) {
    Engine::Random::Seed(5);
    const double R = Carom.Geometry.BallRadius;
    const auto mirrored = [](Vector3 v) { return Vector3(v.x, v.y, -v.z); };
    const auto turned = [](Vector3 v) { return Vector3(v.z, v.y, -v.x); };
    for (int i = 0; i < 5000; ++i) {
        const auto any = [](double most) { return Engine::Random::Range(-most, most); };
        const Vector3 n{0, 0, -1}, v{any(150), 0, Engine::Random::Range(1., 150.)},
            w{any(300), any(300), any(300)};
        const Rebound r = OffCushion({n, v, w, R, true});
        const Rebound m = OffCushion({mirrored(n), mirrored(v), -mirrored(w), R, true});
        ASSERT_LT(Engine::Length(m.Velocity - mirrored(r.Velocity)), 1e-6);
        ASSERT_LT(Engine::Length(m.Spin + mirrored(r.Spin)), 1e-6);
        const Rebound t = OffCushion({turned(n), turned(v), turned(w), R, true});
        ASSERT_LT(Engine::Length(t.Velocity - turned(r.Velocity)), 1e-6);
        ASSERT_LT(Engine::Length(t.Spin - turned(r.Spin)), 1e-6);
        const Rebound hop = OffCushion({n, v, w, R, true}, 30);
        ASSERT_LT(Engine::Length(hop.Velocity - r.Velocity), 1e-6);
    }
}

TEST(Cushion, AnswersALittleMoreFollowALittleMore) {
    const double R = Carom.Geometry.BallRadius, speed = 60;
    double last = 0;
    for (double roll = 0; roll < 5; roll += 0.01) { // 1: it rolls
        const double spin = OffCushion({{0, 0, -1}, {0, 0, speed}, {roll * speed / R, 0, 0}, R, true}).Spin.x;
        if (roll > 0) EXPECT_LT(std::abs(spin - last), 0.05 * speed / R) << roll;
        last = spin;
    }
}

TEST(Cushion, BringsAStraightFollowShotBackAcrossTheTable) {
    TableSimulation table(Pool);
    table.Place({{0, Pool.Geometry.BallRadius, 0}});
    table.Strike(0, Shot(0, Medium / 2, 0, 0.4));
    table.Play();
    EXPECT_LT(table.Solver.Spheres[0].Position.x, 0);
}

TEST(Cushion, AnswersABallThatWasStruckFromAPlaceAgainstIt) {
    TableSimulation table(Carom);
    const double R = Carom.Geometry.BallRadius, z = Carom.Geometry.Width / 2 - R;
    table.Place({{0, R, z}});
    table.Strike(0, Shot(30, Medium, 0.3)); // half into the cushion
    table.Play();
    const Vector3 end = table.Solver.Spheres[0].Position;
    EXPECT_TRUE(std::isfinite(end.x) && std::isfinite(end.z));
    table.Place({{0, R, z}});
    table.Strike(0, Shot(-90, Medium, 0.3)); // straight away from it
    for (int i = 0; i < 50; ++i) table.Step();
    EXPECT_NEAR(Heading(table.Solver.Spheres[0].Velocity), -90, 0.01);
}

// ---- slow balls ----
TEST(SlowBall, IsBrakedAfterAHundredSlowSteps) {
    SlowBallBrake brake;
    double drag = 0.1, angularDrag = 0.2;
    const auto step = [&](double speed, double spin, bool asleep = false) {
        brake.Apply(asleep, {speed, 0, 0}, {0, spin, 0}, 0.1, 0.2, drag, angularDrag);
    };
    for (int i = 0; i < 100; ++i) step(3, 10);
    EXPECT_EQ(drag, 0.1);
    step(3, 10);
    EXPECT_EQ(drag, 2);
    EXPECT_EQ(angularDrag, 0.2); // still spins too fast
    step(3, 4);
    EXPECT_EQ(angularDrag, 2);
    step(3, 0.2);
    EXPECT_EQ(angularDrag, 2000);
    step(4, 4); // somebody hit it
    EXPECT_EQ(drag, 0.1);
    EXPECT_EQ(angularDrag, 0.2);
}

// A ball may lie in a pocket's mouth, up to the edge and against the jaws. A touch drops it.
TEST(SlowBall, HangsOverAPocketUntilItIsTouched) {
    for (const TableData *data : {&Pool, &Snooker})
        for (const auto &pocket : data->Geometry.Pockets())
            for (const double before : {0.02, 0.4}) { // the edge
                const Vector3 way = pocket.Out, rise{0, data->Geometry.BallRadius, 0};
                const Vector3 place = pocket.Centre - way * (pocket.Shape.HoleRadius + before) + rise;
                TableSimulation table(*data);
                table.Place({place - way * 3., place});
                EXPECT_LT(table.Play(), 0.1);
                EXPECT_EQ(table.Solver.Spheres[1].Position, place) << pocket.Number;
                table.Solver.Spheres[0].AddImpulse(way * 8.);
                EXPECT_LT(table.Play(), 4);
                EXPECT_EQ(table.TakenBy(1), pocket.Number);
            }
}

TEST(SlowBall, RollsSoonOffTheRail) {
    for (const TableData *data : {&Pool, &Snooker, &Carom}) {
        TableSimulation table(*data);
        const TableGeometry &g = data->Geometry;
        table.Place({{g.Length / 2 + 0.2, g.NoseHeight + g.BallRadius + 0.3, g.Width / 4}});
        EXPECT_LT(table.Play(), 3);
        EXPECT_EQ(table.TakenBy(0), 0);
    }
}

TEST(SlowBall, LetsNobodyWaitForASpinThatNobodySees) {
    TableSimulation table(Pool);
    table.Place({{0, Pool.Geometry.BallRadius, 0}});
    table.Solver.Spheres[0].AngularVelocity = {0, 100, 0};
    EXPECT_LT(table.Play(), 0.8);
}
