#include "match/V2MultiSessionClient.h"
#include "match_ui/IngameUIManager.h"
#include "table/CueStickModelManager.h"
#include "table/MatchTable.h"
#include "table/V2MouseOrbiter.h"
#include "table/V2PowerController.h"
#include "table/V2SpinController.h"
using namespace Engine;
using namespace Ordova;
using OrdovaNetwork::CueSyncData;

// It reaches over the rail and over balls behind the cue ball, and sinks back.
TEST(Cue, LiesOnNothing) {
    MatchTable table(GameType::Carom);
    const auto elevation = [&] {
        table.Run(2);
        return table.Cue().transform().EulerAngles().x;
    };
    table.AimAlong(90);
    table.Place("BallWhite", 0, 0);
    const double rest = table.Cue().DefaultHeightLimit;
    EXPECT_NEAR(elevation(), rest, 0.1);
    table.Place("BallYellow", -2, 0);
    EXPECT_GT(elevation(), rest + 10);
    const Transform &cue = table.Cue().transform(), &camera = table.Cameras().CueCameraOrbiter().transform();
    EXPECT_GT(Length(cross(camera.Position() - cue.Position(), cue.Forward())), 1.5); // it isn't in the butt
    table.Place("BallYellow", 5, 0);
    EXPECT_NEAR(elevation(), rest, 0.1);
    table.Place("BallWhite", -25.8, 0);
    EXPECT_GT(elevation(), rest + 5);
    EXPECT_LE(elevation(), table.Cue().MaxVerticalAngle);
}

// A dot on the ball shows where the cue will strike it.
TEST(Cue, MarksWhereItWillStrike) {
    MatchTable table(GameType::Carom);
    const auto &ball = *table.Cue().TheCueBall;
    const double radius = ball.GetRadius() * table.Match->RenderScaleMultiplier();
    table.AimAlong(90); // towards +x, so that the right side is -z
    for (const double side : {0., 0.8}) {
        table.Cue().SetAimPosition({side, 0});
        table.RunFrames(2);
        const Vector3 dot = table.Cue().CueHelp->Transform.Position() - ball.RendererTransform().Position();
        EXPECT_NEAR(Length(dot), radius, 1e-6);
        EXPECT_NEAR(dot.z / radius, -side * table.Cue().MarkerLimit / ball.GetRadius(), 1e-3);
        EXPECT_LT(dot.x, 0);
    }
    table.Cue().DisableCue();
    EXPECT_FALSE(table.Cue().CueHelp->Active());
}

TEST(Cue, IsSeenToStrike) {
    MatchTable table(GameType::Carom);
    table.AimAlong(90);
    const double ball = table.Cue().TheCueBall->transform().Position().x;
    const auto tip = [&] { return table.Cue().transform().Position().x - ball; };
    const bool &shown = table.Cue().CueStickModelManager->ShouldRender;
    table.Cue().SetAimDistance(0.5);
    table.RunFrames(1);
    EXPECT_LT(tip(), -4);
    table.Cue().Hit(0.5);
    EXPECT_FALSE(table.Cue().IsCueEnabled());
    EXPECT_NEAR(tip(), -table.Cue().TheCueBall->GetRadius(), 0.05); // touches it while it still lies
    table.Run(0.2);
    EXPECT_TRUE(shown);
    EXPECT_NEAR(tip(), 1.5, 0.5); // has followed it
    table.Run(0.2);
    EXPECT_FALSE(shown);
}

TEST(Cue, NeverGoesThroughTheBallThatItStrikes) {
    for (const double power : {0.03, 0.1, 0.4, 1.}) {
        MatchTable table(GameType::Carom);
        table.AimAlong(90);
        table.Cue().SetAimDistance(power);
        table.RunFrames(1);
        table.Cue().Hit(power);
        const V2CueBall &ball = *table.Cue().TheCueBall;
        for (int frame = 0; frame < 15; ++frame) {
            table.RunFrames(1);
            EXPECT_GT(Length(ball.transform().Position() - table.Cue().transform().Position()),
                      ball.GetRadius() - 0.02)
                << power << " after " << frame;
        }
    }
}

namespace {
struct PoseLog : MatchLine {
    std::vector<CueSyncData> Sent;
    void SendCueSync(const CueSyncData &pose) override { Sent.push_back(pose); }
};
} // namespace

// To a remote opponent, the pose leaves at most once a second, and only if it changed.
TEST(Cue, SendsItsPoseSparingly) {
    MatchTable table(GameType::Carom);
    PoseLog log;
    table.Match->ClientConnection->UseLine(log);
    table.Cue().EnableCue();
    table.Run(1.1);
    EXPECT_EQ(log.Sent.size(), 1u);
    for (int i = 0; i < 30; ++i) {
        table.Cameras().SetCueCameraOrbitSyncX(i);
        table.Cue().SetAimPosition({0.01 * i, 0});
        table.Run(0.1);
    }
    EXPECT_EQ(log.Sent.size(), 3u);
    EXPECT_GT(log.Sent.back().SpinPos.x, 0.2);
    table.Run(1.1); // carries the last change
    const size_t all = log.Sent.size();
    table.Cue().SetAimDistance(0);
    table.Cue().SetAimPosition({0.29, 0});
    table.Run(2);
    EXPECT_EQ(log.Sent.size(), all);
}

TEST(Cue, FollowsTheOtherPlayersPose) {
    MatchTable table(GameType::Carom);
    table.Cue().DisableCue();
    table.Match->SyncApproved = false; // nobody here may play
    const Vector3 ball = table.Cue().TheCueBall->transform().Position();
    const auto show = [&](double yaw) {
        const Quaternion way = FromEuler({5, yaw, 0});
        table.Cue().ApplyCueSync({ball - way * Forward * 2., way, 0.4, {0.1, 0.2}});
        table.RunFrames(1);
        return std::abs(std::remainder(table.Cue().transform().EulerAngles().y - yaw, 360));
    };
    EXPECT_LT(show(0), 0.01); // it was hidden
    EXPECT_GT(show(170), 90); // glides there, round the ball
    for (int frame = 0; frame < 180; ++frame) {
        table.RunFrames(1);
        ASSERT_NEAR(Length(table.Cue().transform().Position() - ball), 2, 0.01);
    }
    EXPECT_LT(show(170), 0.01);
    EXPECT_NEAR(table.Match->IngameUIManager->PowerController->Fill(), 0.4, 0.01);
    const V2SpinController &spin = *table.Match->IngameUIManager->SpinController;
    EXPECT_LT(length(spin.SmallDot() - Vector2(3.7, 7.4)), 0.1); // mirrors his point
    EXPECT_EQ(spin.GetSpinPosition(), Vector3(0));               // the player's own stays
    table.Cue().EnableCue();
    table.Match->SyncApproved = true;
    table.RunFrames(2);
    EXPECT_NEAR(Length(table.Cue().transform().Position() - table.Cue().TheCueBall->transform().Position()),
                table.Cue().CueOrbiter->Distance, 1e-6);
}
