#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Engine;
using testing::ElementsAre;

namespace {
struct Walker : Component {
    int Steps = 0;
    std::vector<std::string> Lines;
    Ref<Walker> Peer;

    Routine Take(Wait wait) {
        for (;;) {
            co_await wait;
            ++Steps;
        }
    }
    RoutineOf<int> Half(int whole) {
        co_await NextFrame();
        if (whole % 2) throw std::runtime_error("odd");
        co_return whole / 2;
    }
    Routine AskForHalves() {
        const int half = co_await Half(42);
        Lines.push_back(std::to_string(half));
        try {
            co_await Half(7);
        } catch (const std::exception &e) {
            Lines.push_back(e.what());
        }
    }
    Routine AskPeer() { co_await Peer->Take(NextFrame()); }
    Routine StopEverything() {
        Lines.push_back("stopping");
        StopAll();
        Lines.push_back("still here");
        co_await NextFrame();
        Lines.push_back("never");
    }
    Routine WaitFor(RoutineHandle other) {
        co_await other;
        Lines.push_back("other ended");
    }
};
struct RoutineTest : testing::Test {
    TestWorld World;
    SceneObject &Object = World.Root().Child("walker");
    Walker &Actor = Object.Add<Walker>();
};
} // namespace

TEST_F(RoutineTest, WaitsAsLongAsItSays) {
    struct Case {
        const char *Name;
        Wait What;
        double TimeScale;
        int InASecond; // of 60 frames
    };
    for (const Case &c :
         {Case{"frame", NextFrame(), 1, 60}, Case{"frames", Frames(5), 1, 12},
          Case{"end of frame", EndOfFrame(), 1, 60}, Case{"seconds", Seconds(0.25), 1, 4},
          Case{"no time", Seconds(0), 1, 60}, Case{"paused", Seconds(0.25), 0, 0},
          Case{"paused, real", RealSeconds(0.25), 0, 4}, Case{"slow", Seconds(0.25), 0.5, 2},
          Case{"steps", PhysicsStep(100), 1, 10}, Case{"paused steps", PhysicsStep(), 0, 0}}) {
        SCOPED_TRACE(c.Name);
        World.TimeScale = c.TimeScale;
        Actor.Steps = 0;
        Actor.Start(Actor.Take(c.What));
        for (int i = 0; i < 60; ++i) World.Frame(1 / 60. + 1e-12);
        EXPECT_EQ(Actor.Steps, c.InASecond);
        Actor.StopAll();
    }
}

TEST_F(RoutineTest, AwaitedOnesAnswerAndThrow) {
    Actor.Start(Actor.AskForHalves());
    World.RunFrames(3);
    EXPECT_THAT(Actor.Lines, ElementsAre("21", "odd"));
    World.ErrorsExpected = true;
    Actor.Start([this]() -> Routine { co_await Actor.Half(1); });
    World.RunFrames(2);
    EXPECT_THAT(World.Errors, ElementsAre("odd"));
    EXPECT_EQ(World.RoutineCount(), 0u);
}

TEST_F(RoutineTest, DieWithTheirObjectsActivityButNotWithTheSwitch) {
    Actor.Start(Actor.Take(NextFrame()));
    Actor.SetEnabled(false);
    World.RunFrames(2);
    EXPECT_EQ(Actor.Steps, 2);
    Object.SetActive(false);
    Object.SetActive(true);
    World.RunFrames(2);
    EXPECT_EQ(Actor.Steps, 2);
    Object.SetActive(false);
    EXPECT_EQ(Actor.Start(Actor.Take(NextFrame())).Id, 0u);
}

TEST_F(RoutineTest, DieWithTheComponentWhoseRoutineTheyAwait) {
    auto &peer = World.Root().Child("peer").Add<Walker>();
    Actor.Peer = peer;
    Actor.Start(Actor.AskPeer());
    World.RunFrames(1);
    EXPECT_EQ(peer.Steps, 1);
    peer.Destroy();
    World.RunFrames(1);
    EXPECT_EQ(World.RoutineCount(), 0u);
}

TEST_F(RoutineTest, CanBeStoppedFromInside) {
    const RoutineHandle other = Actor.Start(Actor.Take(NextFrame()), "other");
    World.Root().Add<Walker>().Start(Actor.WaitFor(other));
    EXPECT_TRUE(Actor.IsRunning("other"));
    Actor.Start(Actor.StopEverything());
    World.RunFrames(2);
    EXPECT_FALSE(Actor.IsRunning("other"));
    EXPECT_EQ(World.RoutineCount(), 0u);
    EXPECT_THAT(Actor.Lines, ElementsAre("stopping", "other ended", "still here"));
}

TEST_F(RoutineTest, DelayedAndRepeatedCallsCanBeCancelled) {
    std::string calls;
    Actor.After(0.5, [&] { calls += "once "; });
    Actor.After(0.5, [&] { calls += "never "; }, "cancelled");
    Actor.Every(0, 0.4, [&] { calls += "again "; }, "repeated");
    Actor.Stop("cancelled");
    World.Run(1);
    Actor.Stop("repeated");
    World.Run(1);
    EXPECT_EQ(calls, "again again once again ");
}

TEST_F(RoutineTest, AConditionMayThrowOrStopItsRoutineAndTheWorldGoesOn) {
    World.ErrorsExpected = true;
    Actor.Start([this]() -> Routine { co_await Until([this] { return Actor.Peer->Steps > 0; }); }); // no peer
    Actor.Start([this]() -> Routine {
        co_await Until([this] {
            Actor.StopAll();
            return true;
        });
        Actor.Lines.push_back("never");
    });
    World.RunFrames(1);
    EXPECT_EQ(World.Errors.size(), 1u);
    EXPECT_EQ(World.RoutineCount(), 0u);
    EXPECT_TRUE(Actor.Lines.empty());
    Object.Destroy();
    World.RunFrames(1);
    EXPECT_TRUE(World.Root().Children().empty());
}
