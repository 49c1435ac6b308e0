#include "engine/input/Input.h"
#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Engine;
using testing::ElementsAre;
using enum TouchPhase;

namespace {
struct InputTest : testing::Test {
    TestWorld World;
    Engine::Input Input{World};
    // What each of the next frames shows of the fingers, until none is down: "0 Began", "0 Moved 1 Began"...
    std::vector<std::string> Frames() {
        const char *const names[] = {"Began", "Moved", "Stationary", "Ended", "Cancelled"};
        std::vector<std::string> frames;
        for (int i = 0; i < 20; ++i) {
            World.RunFrames(1);
            if (Input.Touches().empty()) return frames;
            std::string &line = frames.emplace_back();
            for (const Touch &touch : Input.Touches())
                line += (line.empty() ? "" : ", ") + std::to_string(touch.Finger) + names[int(touch.Phase)];
        }
        return frames;
    }
};
} // namespace

TEST_F(InputTest, NoTouchIsShorterThanItsTwoFrames) {
    Input.ReportTouch(0, Began, {10, 10});
    Input.ReportTouch(0, Moved, {20, 10});
    Input.ReportTouch(0, Ended, {30, 10});
    Input.ReportTouch(0, Began, {50, 50}); // a second tap in the same frame
    Input.ReportTouch(1, Began, {0, 0});
    Input.ReportTouch(0, Ended, {50, 50});
    Input.ReportTouch(1, Cancelled, {0, 0});
    EXPECT_THAT(Frames(), ElementsAre("0Began, 1Began", "0Ended, 1Cancelled", "0Began", "0Ended"));
}

TEST_F(InputTest, MovesAddUpWithinAFrame) {
    Input.ReportTouch(0, Began, {10, 10});
    World.RunFrames(1);
    Input.ReportTouch(0, Moved, {12, 10});
    Input.ReportTouch(0, Moved, {15, 14});
    World.RunFrames(1);
    EXPECT_EQ(Input.Touches()[0].Phase, Moved);
    EXPECT_EQ(Input.Touches()[0].Delta, Vector2(5, 4));
    World.RunFrames(1);
    EXPECT_EQ(Input.Touches()[0].Phase, Stationary);
    EXPECT_EQ(Input.Touches()[0].Delta, Vector2(0));
    EXPECT_EQ(Input.Pointer(), Vector2(15, 14));
}

TEST_F(InputTest, ForgivesLostReports) {
    Input.ReportTouch(3, Moved, {1, 1}); // nobody saw it begin
    Input.ReportTouch(3, Ended, {1, 1});
    EXPECT_THAT(Frames(), ElementsAre());
    Input.ReportTouch(0, Began, {1, 1});
    World.RunFrames(1);
    Input.ReportTouch(0, Began, {2, 2}); // its end was lost
    Input.ReportTouch(0, Ended, {2, 2});
    EXPECT_THAT(Frames(), ElementsAre("0Cancelled", "0Began", "0Ended"));
}

TEST_F(InputTest, KeysArePressedForOneFrame) {
    const auto frame = [&] {
        World.RunFrames(1);
        std::string state;
        if (Input.Held(Key::Delete)) state += "held ";
        if (Input.Pressed(Key::Delete)) state += "pressed ";
        if (Input.Released(Key::Delete)) state += "released ";
        return state;
    };
    Input.ReportKey(Key::Delete, true);
    Input.ReportKey(Key::Delete, false);
    EXPECT_EQ(frame(), "held pressed ");
    EXPECT_EQ(frame(), "released ");
    EXPECT_EQ(frame(), "");
}

TEST_F(InputTest, WhatIsWrittenKeepsItsOrder) {
    Input.ReportText("ab");
    Input.ReportKey(Key::Backspace, true);
    Input.ReportKey(Key::Backspace, true); // held
    Input.ReportKey(Key::Backspace, false);
    Input.ReportText("c");
    World.RunFrames(1);
    std::vector<std::string> strokes;
    for (const Stroke &stroke : Input.Strokes())
        strokes.push_back(stroke.Code == Key::Backspace ? "back" : stroke.Text);
    EXPECT_THAT(strokes, ElementsAre("ab", "back", "back", "c"));
    World.RunFrames(1);
    EXPECT_TRUE(Input.Strokes().empty());
}

TEST_F(InputTest, APadThatIsUnpluggedLetsGo) {
    Input.ReportPad(true);
    Input.ReportButton(PadButton::A, true);
    Input.ReportAxis(PadAxis::LeftX, 1);
    World.RunFrames(1);
    EXPECT_TRUE(Input.Held(PadButton::A));
    Input.ReportPad(false);
    World.RunFrames(1);
    EXPECT_TRUE(Input.Released(PadButton::A));
    EXPECT_EQ(Input.Axis(PadAxis::LeftX), 0);
}
