#include "devtools/CaptureFrames.h"
#include "devtools/DebugConsole.h"
#include "devtools/FPSLogger.h"
#include "devtools/OnScreenLog.h"
#include "devtools/TestPositionSetter.h"
#include "engine/core/Log.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Interface.h"
#include "support/TestInterface.h"
#include <gmock/gmock.h>
#include <string>
#include <vector>

using namespace Ordova;
using testing::ElementsAre;

namespace {
struct ToolsTest : testing::Test {
    TestLayouts Layouts;
    TestInterface World{Layouts.Folder};
    std::vector<std::string> Log;
    Engine::LogSink Before =
        Engine::SetLogSink([this](Engine::LogKind, std::string_view message) { Log.emplace_back(message); });
    ~ToolsTest() override { Engine::SetLogSink(Before); }
};
} // namespace

TEST_F(ToolsTest, SlowPicturesAreReportedTwiceAMinute) {
    World.Root().Child("Logger").Add<FPSLogger>();
    World.Run(70, 1 / 60.);
    EXPECT_THAT(Log, testing::IsEmpty());
    World.Run(60, 1 / 12.);
    ASSERT_EQ(Log.size(), 2u);
    EXPECT_THAT(Log[0], testing::MatchesRegex("FPS: 1[12] RAM: [0-9]+\\.[0-9][0-9][0-9]"));
}

TEST_F(ToolsTest, OnlyPairsTakeTheirPlaces) {
    Engine::SceneObject &from = World.Root().Child("From"), &to = World.Root().Child("To");
    for (int i = 0; i < 5; ++i) from.Child("Place").Transform.LocalPosition.x = i + 1;
    for (int i = 0; i < 3; ++i) to.Child("Thing");
    auto &setter = World.Root().Child("Setter").Add<TestPositionSetter>();
    setter.From = from;
    setter.To = to;
    World.RunFrames(2);
    EXPECT_EQ(to.Children()[2]->Transform.LocalPosition.x, 0);
    World.Press(Engine::KeyOf('K'));
    for (int i = 0; i < 3; ++i) EXPECT_EQ(to.Children()[size_t(i)]->Transform.LocalPosition.x, i + 1);
}

TEST(DebugConsole, TakesAWholeNumberAndSaysWhatItKnows) {
    TestWorld world;
    auto &console = world.Root().Child("Console").Add<DebugConsole>();
    int seconds = 0;
    console.Register("Wait", "So many seconds", [&](int number) { seconds = number; });
    console.Run("Wait -3");
    EXPECT_EQ(seconds, -3);
    for (const char *wrong : {"Wait", "Wait x", "Wait 1 2", "Go 1", ""}) {
        EXPECT_THAT(console.Run(wrong),
                    testing::HasSubstr(std::string(wrong).starts_with("Wait") ? "number" : "So many"))
            << wrong;
        EXPECT_EQ(seconds, -3);
    }
}

TEST(OnScreenLog, StaysOnTheSameLinesWhileNewOnesCome) {
    constexpr double height = 1000, line = 20; // 926 units for lines
    const auto place = [&](int count, int added, double offset) {
        return OnScreenLog::Place(height, line, count, added, offset);
    };
    EXPECT_EQ(place(46, 1, -50).First, 0); // all have room
    EXPECT_EQ(place(46, 1, -50).Offset, 0);
    EXPECT_EQ(place(100, 0, 0).First, 926 - 2000); // the newest one at the bottom
    EXPECT_EQ(place(100, 0, 30).First, 926 - 2000);
    const auto back = place(100, 0, -200);
    EXPECT_EQ(place(103, 3, back.Offset).First, back.First);
    EXPECT_EQ(place(100, 0, -5000).First, 0); // not beyond the oldest
}

TEST(CaptureFrames, NumbersPictures) {
    EXPECT_EQ(CaptureFrames::FileName(7), "0007 shot.png");
    EXPECT_EQ(CaptureFrames::FileName(12345), "12345 shot.png");
}
