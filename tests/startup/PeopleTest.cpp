/*
 * Does to a running match what players do besides their shots: tapping a button twice, letting the
 * clock run out in the middle of a gesture, and moving, replaying and racking balls in practice.
 * Report sends single touches with one frame each where the speed matters; elsewhere Ann taps and
 * drags at her own pace. Each test enters a game first, and waits until Ann is asked before a
 * shot.
 */
#include "foundation/ui/PowerMeter.h"
#include "match/V2PlayerInfo.h"
#include "match/V2PracticeMode.h"
#include "match/V2PracticeReposition.h"
#include "match_ui/IngameHUD.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/V2PracticeController.h"
#include "startup/WholeGame.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
using namespace Ordova;
using Engine::TouchPhase;
using Engine::Vector2;
using Engine::Vector3;

// What people do besides playing.
namespace {
struct People : WholeGame {
    const Views::Controls &Controls() { return Ann.Match().IngameUIManager->Hud->View; }
    void Report(TouchPhase phase, Vector2 place, int finger = 0) { // as quick as a finger can be
        Game.World().Get<Engine::Input>().ReportTouch(finger, phase, place);
        Game.Advance(1 / 60.);
    }
    // ToScreen takes a point in the widget's own measure, so half its width and height give the
    // middle wherever it lies.
    Vector2 MiddleOf(const Engine::Widget &widget) {
        return widget.ToScreen({widget.Bounds().Width / 2, widget.Bounds().Height / 2});
    }
    // In the order of Balls, so that two results can be compared ball by ball.
    std::vector<Vector3> Places() {
        std::vector<Vector3> places;
        for (const auto &ball : Ann.Match().Balls) places.push_back(ball->Transform.Position());
        return places;
    }
};
struct PracticeByTouch : People, testing::WithParamInterface<WholeGame::Discipline> {};
} // namespace

TEST_F(People, TwoQuickTapsOnAButtonDontChangeTheView) {
    Enter(&Views::Play::Carom, &Views::Solo::Hotseat);
    const auto &cameras = *Ann.Match().GameCameraManager;
    const V2CameraType before = cameras.CurrentCameraType();
    // Four touches in four frames, about 0.07 seconds, are surely a double tap. The second of
    // waiting keeps them apart from the pair before.
    const auto tapTwice = [&](Vector2 place) {
        Ann.Wait(1);
        for (int i = 0; i < 2; ++i)
            for (TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) Report(phase, place);
    };
    tapTwice(MiddleOf(*Controls().Precise));
    EXPECT_EQ(cameras.CurrentCameraType(), before);
    tapTwice(Vector2(640, 360)); // on the table they do
    EXPECT_NE(cameras.CurrentCameraType(), before);
}

TEST_F(People, TheClockMayRunOutAtAnyMoment) {
    for (const Card game : {&Views::Play::EightBall, &Views::Play::SixRed, &Views::Play::Carom}) {
        Enter(game, &Views::Solo::Hotseat);
        V2VantikGameManager &match = Ann.Match();
        for (int moment = 0; moment < 60 && !match.IsGameOver; ++moment) { // frames until then
            SCOPED_TRACE(moment);
            ASSERT_TRUE(Ann.WaitFor([&] { return Ann.IsAsked() || match.IsGameOver; }, 90))
                << Ann.Situation();
            // Leaves as many frames on the running clock as the moment says: none at 0, half a
            // second at 30. The gesture below takes 22 frames, so the time runs out before, during
            // or after it, depending on the turn.
            for (auto &card : {match.LeftPlayerInfo, match.RightPlayerInfo})
                if (V2TurnTimer &clock = card->TurnTimer; clock.HasTime())
                    clock.Update(clock.TimeLeft() - moment / 60.);
            // With a ball to place the finger starts on the table, otherwise on the power bar.
            // Both then go down by 100 in steps of 5.
            const bool places = match.IsRepositionActive();
            const Engine::Widget &bar = *Controls().Power;
            const Vector2 from =
                places ? Ann.OnScreen({-12, 0.5, 1}) : bar.ToScreen({bar.Bounds().Width / 2, 30});
            Report(TouchPhase::Began, from);
            for (int i = 1; i <= 20; ++i) Report(TouchPhase::Moved, from - Vector2(0, 5 * i));
            Report(TouchPhase::Ended, from - Vector2(0, 100));
            ASSERT_FALSE(HasFailure());
        }
        if (match.IsGameOver) return;
        // After all those lost turns an ordinary one must still work. Leaving then makes room for
        // the next game.
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.IsAsked(); }, 90)) << Ann.Situation();
        Ann.Play();
        Ann.Leave();
    }
}

TEST_P(PracticeByTouch, BallsAreDraggedReplayedAndRackedAgain) {
    Enter(GetParam().ItsCard, &Views::Solo::Alone);
    V2VantikGameManager &match = Ann.Match();
    const Views::Practice &buttons = match.IngameUIManager->PracticeController->View;
    const std::vector<Vector3> rack = Places();

    // The button switches the moving on, and the second tap further down switches it off; only
    // after that is he asked for a shot again.
    Ann.Tap(*buttons.Move);
    Ann.Wait(0.5);
    // Keeps the ball's own height, so that only its place on the cloth changes.
    const Vector3 goal{-8, rack.back().y, 5};
    Ann.Drag(Ann.OnScreen(rack.back()), Ann.OnScreen(goal));
    Ann.Wait(1);
    EXPECT_LT(Engine::Length(Places().back() - goal), 0.1);
    Ann.Tap(*buttons.Move);
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.IsAsked(); })) << Ann.Situation();

    // Taken after the drag. Replay has to bring back these places, with the moved ball at its
    // goal, while Reset goes back to the rack from before the drag.
    const std::vector<Vector3> before = Places();
    Ann.Play();
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.IsAsked(); }, 60)) << Ann.Situation();
    EXPECT_NE(Places(), before);
    Ann.Tap(*buttons.Replay);
    Ann.Wait(1);
    // Compared exactly and not within a tolerance, so the places must be restored as they were
    // stored.
    EXPECT_EQ(Places(), before);
    Ann.Tap(*buttons.Reset);
    Ann.Wait(1);
    EXPECT_EQ(Places(), rack);
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.IsAsked(); })) << Ann.Situation();
    Ann.Play();
}
INSTANTIATE_TEST_SUITE_P(Games, PracticeByTouch, testing::ValuesIn(WholeGame::Disciplines),
                         [](const auto &info) { return info.param.Name; });
