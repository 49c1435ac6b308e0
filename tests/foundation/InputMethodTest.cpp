#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/StandaloneInputMethod.h"
#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Ordova;
using Engine::TouchPhase;
using Engine::Vector2;
using enum Engine::TouchPhase;

namespace {
struct InputMethodTest : testing::Test {
    TestWorld World;
    Engine::Input Input{World};
    Engine::Screen Screen{World, 1000, 500};

    InputMethodTest() { CrossPlatformInput::Connect(World); }

    void Touch(int finger, TouchPhase phase, Vector2 at) { Input.ReportTouch(finger, phase, at); }
    // Two fingers, this far apart, for one frame.
    double Pinch(double distance, TouchPhase phase = Moved) {
        Touch(0, phase, {500 - distance / 2, 250});
        Touch(1, phase, {500 + distance / 2, 250});
        World.RunFrames(1);
        return CrossPlatformInput::GetZoomAxisValue();
    }
    // One finger along a path, a point a frame, and up at the end.
    std::vector<SwipeType> Swipe(std::vector<Vector2> path) {
        std::vector<SwipeType> seen;
        const auto frame = [&](TouchPhase phase, Vector2 at) {
            Touch(0, phase, at);
            World.RunFrames(1);
            const auto swipe = CrossPlatformInput::GetSwipeDirection();
            if (swipe != SwipeType::None) seen.push_back(swipe);
        };
        frame(Began, path[0]);
        for (size_t i = 1; i < path.size(); ++i) frame(Moved, path[i]);
        frame(Ended, path.back());
        World.RunFrames(1);
        return seen;
    }
    // Answers how often a double tap was seen.
    int Taps(std::vector<std::pair<double, Vector2>> taps) { // seconds to wait before each, and where
        int seen = 0;
        const auto frames = [&](double seconds) {
            for (double t = 0; t < seconds; t += 0.01) {
                World.Frame(0.01);
                seen += CrossPlatformInput::GetDoubleTap();
            }
        };
        for (auto &[wait, at] : taps) {
            frames(wait);
            Touch(0, Began, at);
            frames(0.05);
            Touch(0, Ended, at);
            frames(0.01);
        }
        frames(1);
        return seen;
    }
};
} // namespace

TEST_F(InputMethodTest, GatesCloseWhatTheyGuard) {
    Touch(0, Began, {10, 20});
    Input.ReportKey(Engine::Key::Escape, true);
    World.RunFrames(1);
    const auto sees = [] {
        return std::pair(CrossPlatformInput::GetBackButtonDown(),
                         CrossPlatformInput::GetPrimaryHitInputDown());
    };
    EXPECT_EQ(sees(), std::pair(true, true));
    EXPECT_EQ(CrossPlatformInput::GetPrimaryInputPosition(), Engine::Vector3(10, 20, 0));
    CrossPlatformInput::SetGameplayInput(false);
    EXPECT_EQ(sees(), std::pair(true, false));
    CrossPlatformInput::DisableInput();
    EXPECT_EQ(sees(), std::pair(false, false));
    EXPECT_TRUE(CrossPlatformInput::CurrentInputMethod().GetPrimaryHitInputDown());
    CrossPlatformInput::SetGameplayInput(true);
    EXPECT_EQ(sees(), std::pair(true, true));
}

TEST_F(InputMethodTest, ALiftedFingerIsNoLongerHeldForWhoeverExcludesIt) {
    Touch(0, Began, {1, 1});
    World.RunFrames(1);
    EXPECT_TRUE(CrossPlatformInput::GetPrimaryHitInput(EndedOrCancelled));
    Touch(0, Cancelled, {1, 1});
    World.RunFrames(1);
    EXPECT_TRUE(CrossPlatformInput::GetPrimaryHitInput());
    EXPECT_FALSE(CrossPlatformInput::GetPrimaryHitInput(EndedOrCancelled));
    EXPECT_FALSE(CrossPlatformInput::GetPrimaryHitInputUp()) << "cancelled, not lifted";
}

TEST_F(InputMethodTest, APinchZoomsOnceTheFingersHaveMovedFarEnough) {
    EXPECT_EQ(Pinch(200, Began), 0);
    EXPECT_EQ(Pinch(240), 0) << "within 5 % of the width";
    EXPECT_NEAR(Pinch(260), 20 / 1000. * 70, 0.01);
    EXPECT_NEAR(Pinch(250), -10 / 1000. * 70, 0.01) << "turning back still counts once";
    EXPECT_EQ(Pinch(210), 0) << "then the way must be made again";
    EXPECT_LT(Pinch(190), 0);
}

TEST_F(InputMethodTest, ASecondFingerAfterALongDragDoesNotJump) {
    Touch(0, Began, {100, 100});
    World.RunFrames(1);
    CrossPlatformInput::GetZoomAxisValue();
    Touch(0, Moved, {600, 100});
    World.RunFrames(1);
    Touch(1, Began, {700, 100});
    World.RunFrames(1);
    EXPECT_EQ(CrossPlatformInput::GetZoomAxisValue(), 0);
    Touch(1, Moved, {710, 100});
    World.RunFrames(1);
    EXPECT_EQ(CrossPlatformInput::GetZoomAxisValue(), 0);
}

TEST_F(InputMethodTest, SwipesAreReportedOnceAndOnlyWhenTheyAreLongEnough) {
    using enum SwipeType;
    const auto seen = [&](std::vector<Vector2> path) { return Swipe(path); };
    EXPECT_THAT(seen({{100, 100}, {140, 100}, {180, 100}, {400, 100}}), testing::ElementsAre(Right));
    EXPECT_THAT(seen({{400, 400}, {400, 370}}), testing::ElementsAre(Down));
    EXPECT_THAT(seen({{400, 100}}), testing::IsEmpty()) << "a tap";
    EXPECT_THAT(seen({{400, 100}, {440, 110}}), testing::IsEmpty()) << "a slip of the finger";
}

TEST_F(InputMethodTest, TwoQuickTapsAtOnePlaceAreADoubleTap) {
    EXPECT_EQ(Taps({{0, {100, 100}}, {0.1, {110, 100}}}), 1);
    EXPECT_EQ(Taps({{0, {100, 100}}, {0.3, {100, 100}}}), 0) << "too slow";
    EXPECT_EQ(Taps({{0, {100, 100}}, {0.1, {200, 100}}}), 0) << "too far apart";
    EXPECT_EQ(Taps({{0, {100, 100}}}), 0);
}

TEST_F(InputMethodTest, AMouseCanPlayAsItself) {
    CrossPlatformInput::SetCurrentInputMethod(std::make_unique<StandaloneInputMethod>(World));
    Input.ReportPointer({100, 100});
    World.RunFrames(1);
    Input.ReportMouse(Engine::MouseButton::Left, true);
    Input.ReportPointer({110, 80});
    Input.ReportKey(Engine::Key::Shift, true);
    World.RunFrames(1);
    EXPECT_TRUE(CrossPlatformInput::GetPrimaryHitInputDown());
    EXPECT_TRUE(CrossPlatformInput::GetPreciseAimInput());
    EXPECT_EQ(CrossPlatformInput::GetAxis(), Engine::Vector3(1, -2, 0));
    World.RunFrames(1);
    EXPECT_FALSE(CrossPlatformInput::GetPrimaryHitInputDown());
    EXPECT_TRUE(CrossPlatformInput::GetPrimaryHitInput());
    EXPECT_FALSE(CrossPlatformInput::GetPrimaryHitInputUp());
    EXPECT_EQ(CrossPlatformInput::GetAxis(), Engine::Vector3(0));
    Input.ReportPointer({1001, 80}); // beyond the edge it lets go
    World.RunFrames(1);
    EXPECT_FALSE(CrossPlatformInput::GetPrimaryHitInput());
    EXPECT_TRUE(CrossPlatformInput::GetPrimaryHitInputUp());
    EXPECT_EQ(CrossPlatformInput::GetAxis(), Engine::Vector3(0));
}
