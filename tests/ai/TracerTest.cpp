#include "ai/CueBallTracer.h"
#include "engine/math/Random.h"
#include "table/TableGeometry.h"
#include <gtest/gtest.h>

using namespace Ordova;
using Engine::Random;
using Engine::Vector3;

static Vector3 AnyPlace(const TableGeometry &table) {
    const double x = table.Length / 2 - 1, z = table.Width / 2 - 1;
    return {Random::Range(-x, x), table.BallRadius, Random::Range(-z, z)};
}

// Balls that moved meanwhile, or kiss again, are the exception.
TEST(CueBallTracer, TracedScoresComeTrue) {
    constexpr int enough = 100;
    struct Case {
        GameType Game;
        CueBallTracer::Limits Limits;
        int Cushions; // that a score needs
    };
    for (const auto &[game, limits, cushions] :
         {Case{GameType::Carom, {20, 60, 1}, 0}, Case{GameType::ThreeCushion, {35, 50, 3}, 3}}) {
        Random::Seed(1);
        const CueBallTracer tracer(game);
        ShotTrial trial(game);
        int traced = 0, isTrue = 0;
        while (traced < enough) {
            const TableGeometry &table = TableGeometry::Of(game);
            const BallPlaces balls{AnyPlace(table), AnyPlace(table), AnyPlace(table)};
            const double way = Random::Range(0., 2 * Engine::Pi);
            const OrdovaNetwork::HitBallData shot{{std::cos(way), 0, std::sin(way)},
                                                  {Random::Range(-0.4, 0.4), 0, 0},
                                                  Random::Range(100., 145.)};
            const CueBallTracer::Path path = tracer.Trace(balls, 0, shot, limits);
            if (path.SecondBall < 0 || path.Cushions < cushions) continue;
            ++traced;
            trial.Begin(balls, 0, shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
            int work = 1 << 30;
            trial.Run(work);
            const ShotOutcome &outcome = trial.Outcome();
            isTrue += outcome.FirstBall == path.FirstBall && outcome.SecondBall == path.SecondBall &&
                      outcome.Cushions == path.Cushions;
        }
        EXPECT_GE(isTrue, enough * 0.8) << int(game);
    }
}
