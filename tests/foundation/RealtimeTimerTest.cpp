#include "foundation/RealtimeTimer.h"
#include "engine/ui/Text.h"
#include "support/TestInterface.h"
using namespace Ordova;
using namespace std::chrono_literals;

TEST(RealtimeTimer, CountsDownByTheClock) {
    TestLayouts layouts;
    TestInterface world(layouts.Folder);
    auto &label = world.Canvas.Object().Child("timer").Add<Engine::Text>();
    auto &timer = label.Object().Add<RealtimeTimer>();
    RealtimeTimer::DateTime now;
    timer.Now = [&now] { return now; };

    timer.UpdateTimer(now + 1h);
    world.RunFrames(1);
    EXPECT_EQ(label.Shown(), "") << "an empty label stays empty";

    label.SetText("...");
    timer.UpdateTimer(now + 49h + 5s);
    EXPECT_EQ(label.Shown(), "49:00:05");
    now += 1500ms;
    world.RunFrames(1);
    EXPECT_EQ(label.Shown(), "49:00:04");
    label.Object().SetActive(false);
    now += 48h;
    label.Object().SetActive(true);
    world.RunFrames(1);
    EXPECT_EQ(label.Shown(), "01:00:04") << "it went on while hidden";
    now += 2h;
    world.RunFrames(1);
    EXPECT_EQ(label.Shown(), "00:00:00");
}
