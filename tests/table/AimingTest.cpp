#include "engine/render/Camera.h"
#include "table/MatchTable.h"
#include "table/V2AimHelper.h"
#include "table/V2MouseOrbiter.h"
#include "table/V2TableCamController.h"
using namespace Engine;
using namespace Ordova;

static double YawOf(MatchTable &table) {
    return table.Cue().transform().EulerAngles().y;
}

// A finger's way turns cue and cameras by the same angle, however many pictures a second there are.
TEST(Aiming, DragsTurnAlikeAtEveryFrameRate) {
    struct Case {
        const char *Name;
        V2CameraType Camera;
        double Yaw;         // at the start
        Vector2 From, To;   // shares of the screen
        double Least, Most; // degrees
    };
    const Case cases[] = {
        {"behind the cue", V2CameraType::TargetBallFocusCam, 200, {0.3, 0.5}, {0.5, 0.5}, 15, 40},
        {"behind the cue, on a ball",
         V2CameraType::TargetBallFocusCam,
         82.7,
         {0.4, 0.5},
         {0.45, 0.5},
         0.05,
         2},
        {"behind the cue, off a ball", V2CameraType::TargetBallFocusCam, 82.7, {0.4, 0.5}, {0.7, 0.5}, 2, 40},
        {"from above", V2CameraType::TopCam, 200, {0.3, 0.8}, {0.5, 0.85}, 10, 60},
        {"from above, off a ball", V2CameraType::TopCam, 82.7, {0.6, 0.25}, {0.6, 0.75}, 5, 60},
    };
    for (const Case &c : cases) {
        double first = 0;
        for (const int rate : {60, 15, 240}) {
            MatchTable table(GameType::Carom);
            table.Cameras().SetAimCameraType(c.Camera);
            table.AimAlong(c.Yaw);
            table.Drag({0.3, 0.7}, {0.3, 0.7}, 0.1); // from above, the first touch points the cue
            table.AimAlong(c.Yaw);
            table.Run(0.5); // an aim that was on a ball is slow for a moment
            const double before = YawOf(table);
            table.Drag(c.From, c.To, 1, 1. / rate);
            const double turned = std::abs(std::remainder(YawOf(table) - before, 360));
            if (rate == 60) first = turned;
            EXPECT_GT(turned, c.Least) << c.Name;
            EXPECT_LT(turned, c.Most) << c.Name;
            EXPECT_NEAR(turned, first, first * 0.01) << c.Name << " at " << rate;
        }
    }
}

// Aiming is slow on a ball and quick beside it, but never leaps when it slips off.
TEST(Aiming, GainsSpeedSmoothlyBehindABall) {
    for (const V2CameraType camera : {V2CameraType::TargetBallFocusCam, V2CameraType::TopCam}) {
        MatchTable table(GameType::EightBall);
        table.TakeAwayAllBut({"BallWhite", "Ball_1"});
        table.Place("Ball_1", 0, 0);
        table.Match->AreBallsResting = table.Match->SyncApproved = true;
        table.Cameras().SetAimCameraType(camera);
        table.Drag({0.3, 0.7}, {0.3, 0.7}, 0.1); // from above, the first touch points the cue
        table.AimAlong(88);
        const auto touch = [&](TouchPhase phase, double way) {
            table.Input.ReportTouch(0, phase, Vector2(0.45 + way, 0.7 - way / 9) * Vector2(1920, 1080));
            table.RunFrames(1);
        };
        touch(TouchPhase::Began, 0);
        double slowest = 1e9, fastest = 0, last = 0, yaw = YawOf(table);
        for (double way = 0.004; way < 0.5; way += 0.004) {
            touch(TouchPhase::Moved, way);
            const double turned =
                std::abs(std::remainder(YawOf(table) - std::exchange(yaw, YawOf(table)), 360));
            if (last > 0) EXPECT_LT(turned, 1.25 * last) << int(camera) << " at " << way;
            last = turned;
            slowest = std::min(slowest, turned);
            fastest = std::max(fastest, turned);
        }
        EXPECT_GT(fastest, 2 * slowest);
    }
}

// From above, the first touch of a turn points the cue at the finger; later ones only turn it.
TEST(Aiming, FirstTouchFromAbovePointsTheCue) {
    MatchTable table(GameType::Carom);
    table.Cameras().SetAimCameraType(V2CameraType::TopCam);
    const auto touch = [&](Vector3 place) {
        const Vector3 pixel = table.Cameras().TopCamera()->WorldToScreen(place);
        const Vector2 share = Vector2(pixel) / Vector2(table.Screen.Width(), table.Screen.Height());
        table.Drag(share, share, 0.05);
    };
    const Vector3 ball = table.Cue().TheCueBall->RendererTransform().Position();
    touch(ball + Vector3(0.5, 0, 0.5));
    EXPECT_NEAR(YawOf(table), 45, 0.1);
    touch(ball + Vector3(0.5, 0, -0.5));
    EXPECT_NEAR(YawOf(table), 45, 0.1);
}

// A mouse points it with every click, and turns it with every drag; it never changes the view.
TEST(Aiming, EveryClickFromAbovePointsTheCue) {
    MatchTable table(GameType::Carom);
    table.Cameras().SetAimCameraType(V2CameraType::TopCam);
    const Vector3 ball = table.Cue().TheCueBall->RendererTransform().Position();
    const auto press = [&](Vector3 place, Vector2 drag = {0, 0}) {
        const Vector2 pixel(table.Cameras().TopCamera()->WorldToScreen(ball + place));
        const auto report = [&](TouchPhase phase, Vector2 at) {
            if (phase != TouchPhase::Moved)
                table.Input.ReportMouse(MouseButton::Left, phase == TouchPhase::Began);
            table.Input.ReportTouch(0, phase, at);
            table.RunFrames(1);
        };
        report(TouchPhase::Began, pixel);
        report(TouchPhase::Moved, pixel + drag);
        report(TouchPhase::Ended, pixel + drag);
    };
    press({0.5, 0, 0.5});
    EXPECT_NEAR(YawOf(table), 45, 0.1);
    press({0.5, 0, -0.5});
    EXPECT_NEAR(YawOf(table), 135, 0.1);
    press({-0.5, 0, -0.5}, {60, -60});
    EXPECT_NEAR(YawOf(table), 135, 20);
    EXPECT_NE(YawOf(table), 135);
    EXPECT_EQ(table.Cameras().CurrentCameraType(), V2CameraType::TopCam);
}

// A palm that went down first, near the edge, is no finger.
TEST(Aiming, AHandThatHoldsTheDeviceBlocksNothing) {
    for (const V2CameraType camera : {V2CameraType::TargetBallFocusCam, V2CameraType::TopCam}) {
        MatchTable table(GameType::Carom);
        table.Cameras().SetAimCameraType(camera);
        table.AimAlong(200);
        table.Input.ReportTouch(7, TouchPhase::Began, {1880, 500});
        table.RunFrames(5);
        EXPECT_NEAR(YawOf(table), 200, 0.1);
        table.Drag({0.3, 0.7}, {0.3, 0.7}, 0.1); // from above, the first touch points the cue
        table.AimAlong(200);
        table.Drag({0.3, 0.8}, {0.5, 0.85}, 0.5);
        EXPECT_GT(std::abs(std::remainder(YawOf(table) - 200, 360)), 5) << int(camera);
    }
}

// Nor is it one when it rests there alone and trembles; a tap there still counts.
TEST(Aiming, ARestingThumbTurnsNothing) {
    for (const V2CameraType camera : {V2CameraType::TargetBallFocusCam, V2CameraType::TopCam}) {
        MatchTable table(GameType::Carom);
        table.Cameras().SetAimCameraType(camera);
        table.AimAlong(200);
        for (int frame = 0; frame < 60; ++frame) {
            table.Input.ReportTouch(7, frame ? TouchPhase::Moved : TouchPhase::Began,
                                    {1880 + frame % 2 * 8, 800});
            table.RunFrames(1);
            EXPECT_TRUE(TableTouches(table).empty());
        }
        EXPECT_NEAR(YawOf(table), 200, 1e-6);
        table.Input.ReportTouch(7, TouchPhase::Ended, {1880, 800});
        table.RunFrames(1);
        EXPECT_TRUE(TableTouches(table).empty());
        table.Input.ReportTouch(8, TouchPhase::Began, {1880, 800});
        table.RunFrames(1);
        table.Input.ReportTouch(8, TouchPhase::Ended, {1880, 800});
        table.RunFrames(1);
        EXPECT_EQ(TableTouches(table).size(), 1u);
    }
}

// What the aim line shows is what a shot does, also in the frame in which the cue was turned.
TEST(Aiming, ShootsWhereTheCuePoints) {
    MatchTable table(GameType::Carom);
    table.AimAlong(33);
    EXPECT_LT(Angle(table.Cue().ForceDirection, FromEuler({0, 33, 0}) * Forward), 1e-6);
}

TEST(Aiming, BreaksHarderThanItShoots) {
    MatchTable table(GameType::EightBall);
    constexpr double full = 0.6875; // of a beginner's cue
    EXPECT_NEAR(table.Cue().PowerOf(full), 179.6, 0.1);
    EXPECT_LE(table.Cue().PowerOf(1), table.Cue().MaxPower);
    table.Place("Ball_1", 5, 5);
    EXPECT_NEAR(table.Cue().PowerOf(full), 143.7, 0.1);
}

TEST(Aiming, VariesOnlyHardBreaks) {
    struct Case {
        GameType Game;
        int Turn;
        double Power; // fraction
        bool Varies;
    };
    for (const Case &c : {Case{GameType::EightBall, 1, 1, true},
                          {GameType::EightBall, 1, 0.5, false},
                          {GameType::EightBall, 2, 1, false},
                          {GameType::ThreeCushion, 1, 1, false}}) {
        MatchTable table(c.Game);
        table.Match->GameStateManager->TurnNumber = c.Turn;
        const V2Cue &cue = table.Cue();
        const double plain = cue.PowerOf(c.Power);
        auto &ball = table.Cue().TheCueBall->Object();
        table.Cue().Hit(c.Power);
        table.Frame(World::StepLength);
        const double speed =
            Length(ball.Find<SphereBody>()->Velocity()) / std::cos(cue.DefaultHeightLimit * DegreesToRadians);
        EXPECT_EQ(std::abs(speed / plain - 1) > 0.005, c.Varies) << int(c.Game) << " turn " << c.Turn;
        EXPECT_LE(speed, cue.MaxPower);
    }
}
