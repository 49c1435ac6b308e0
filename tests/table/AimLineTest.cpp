#include "engine/render/LineRenderer.h"
#include "table/MatchTable.h"
#include "table/SynchronizedAimLine.h"
#include "table/SynchronizedCollisionMarker.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableGeometry.h"
#include "table/V2AimHelper.h"
using namespace Engine;
using namespace Ordova;

// The object ball follows the drawn line, at every cut and power.
TEST(AimLine, TellsTheTruth) {
    MatchTable table(GameType::EightBall);
    table.TakeAwayAllBut({"BallWhite", "Ball_1"});
    const SceneObject &object = table.Ball("Ball_1");
    const double radius = object.Find<V2Ball>()->Radius(), apart = 10;
    for (const double power : {0.15, 0.4, 1.}) {
        for (double cut = 0; cut < 90; cut += 5) {
            table.Place("BallWhite", -8, 0);
            table.Place("Ball_1", -8 + apart, 0);
            table.Match->AreBallsResting = table.Match->SyncApproved = true;
            table.Cue().EnableCue();
            table.AimAlong(90 + std::asin(2 * radius * std::sin(cut * DegreesToRadians) / apart) *
                                    RadiansToDegrees);
            const auto &aim = *table.Cue().AimHelperLine;
            ASSERT_EQ(aim.TargetBall.Get(), &object) << "cut " << cut;
            const Vector3 drawn = aim.AimHelperDirection, start = object.Transform.Position();
            table.Cue().Hit(power);
            for (int i = 0; i < 600 && Length(object.Transform.Position() - start) < 4; ++i)
                table.Frame(0.005);
            const Vector3 went = object.Transform.Position() - start;
            ASSERT_GT(Length(went), 0.1) << "cut " << cut << " power " << power;
            EXPECT_LT(Angle(drawn, {went.x, 0, went.z}), 0.2) << "cut " << cut << " power " << power;
        }
    }
}

TEST(AimLine, LeadsIntoAnOpenPocket) {
    for (const GameType game : {GameType::EightBall, GameType::Snooker}) {
        MatchTable table(game);
        table.TakeAwayAllBut({"BallWhite"});
        const SynchronizedCollisionMarker &ghost = *table.Cue().AimHelperLine->Marker;
        for (const auto &pocket : TableGeometry::Of(game).Pockets()) {
            table.Place("BallWhite", pocket.Mouth.x - 5 * pocket.Out.x, pocket.Mouth.z - 5 * pocket.Out.z);
            table.Match->AreBallsResting = table.Match->SyncApproved = true;
            table.AimAlong(ToEuler(LookRotation(pocket.Out)).y);
            EXPECT_TRUE(ghost.RenderedMarker->Object().Active()) << pocket.Number;
            const Vector3 place = ghost.SimulatedMarker->Transform.Position() - pocket.Centre;
            EXPECT_LT(Length({place.x, 0, place.z}), pocket.Shape.HoleRadius) << pocket.Number;
        }
    }
}

// In carom the line is the cue ball's, with the power and spin that are set.
TEST(AimLine, ShowsWhereTheCueBallGoesInCarom) {
    struct Case {
        double Power;
        Vector2 Spin;
    };
    for (const Case &c :
         {Case{0.12, {0, 0}}, {0.15, {0, 0.5}}, {0.35, {0, 0}}, {0.35, {0, -0.6}}, {0.6, {0.5, 0.3}}})
        for (const double yaw : {87., 91.5, 94.}) { // of the cue: a half ball, nearly full, thin
            MatchTable table(GameType::Carom);
            table.Place("BallYellow", 0, 10);
            table.Place("BallWhite", -14, 0);
            table.Place("BallRed", 0, 0);
            table.Match->AreBallsResting = table.Match->SyncApproved = true;
            table.Cue().AimHelperLine->AimLine->UpdateHelperStat(5);
            table.Cue().EnableCue();
            table.Cue().SetAimPosition(c.Spin);
            table.Cue().SetAimDistance(c.Power);
            table.AimAlong(yaw);
            const auto shown = table.Cue().AimHelperLine->AimLine->Line->Points;
            ASSERT_GT(shown.size(), 5u);
            table.Cue().Hit(c.Power);
            const Transform &ball = table.Cue().TheCueBall->transform();
            std::vector<Vector3> went;
            for (int i = 0; i < 3000; ++i) {
                table.Frame(World::StepLength);
                went.push_back(ball.Position() * table.Match->RenderScaleMultiplier());
            }
            for (const Vector3 &place : shown) {
                double beside = 1;
                for (const Vector3 &other : went) beside = std::min(beside, Length(other - place));
                EXPECT_LT(beside, 0.005) << c.Power << " " << yaw; // metres
            }
        }
}
