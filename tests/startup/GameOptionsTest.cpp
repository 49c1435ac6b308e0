#include "startup/GameOptions.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/storage/Files.h"
#include "startup/TouchScript.h"
#include <gmock/gmock.h>
#include <unistd.h>
using namespace Ordova;
using testing::HasSubstr;

TEST(GameOptions, ReadsWhatItKnows) {
    const auto options = GameOptions::Read({"--match", "six-red/computer", "--dev", "--size", "1920x1080",
                                            "--seed", "7", "--screenshot", "a.png", "--at", "2.5"});
    EXPECT_EQ(options.Discipline, GameType::SixRedSnooker);
    EXPECT_EQ(options.Kind, MatchType::VersusAI);
    EXPECT_EQ(options.Width, 1920);
    EXPECT_EQ(options.Height, 1080);
    EXPECT_EQ(options.Seed, 7u);
    EXPECT_EQ(options.Screenshot, "a.png");
    EXPECT_EQ(options.At, 2.5);
    EXPECT_TRUE(options.HasDeveloperTools);
    EXPECT_FALSE(GameOptions::Read({}).HasDeveloperTools);
    EXPECT_FALSE(GameOptions::Read({}).Discipline);
}

TEST(GameOptions, NamesTheChoices) {
    for (const auto &[arguments, answer] : std::vector<std::pair<std::vector<std::string>, std::string>>{
             {{"--match", "pool/practice"}, "three-cushion"},
             {{"--match", "carom"}, "hotseat"},
             {{"--match", "carom/"}, "hotseat"},
             {{"--match"}, "needs a value"},
             {{"--fast"}, "--match"},
             {{"--size", "1920"}, "number"},
             {{"--size", "0x100"}, "number"},
             {{"--seed", "-1"}, "number"},
             {{"--login", "../ann"}, "letters"},
             {{"--screenshot", "a.png", "--at", "1s"}, "number"},
             {{"--screenshot", "a.png", "--at", "nan"}, "number"},
             {{"--screenshot", "a.png", "--at", "inf"}, "number"},
             {{"--at", "1"}, "--screenshot"}}) {
        SCOPED_TRACE(testing::PrintToString(arguments));
        try {
            GameOptions::Read(arguments);
            ADD_FAILURE();
        } catch (const UsageError &error) {
            EXPECT_THAT(error.what(), HasSubstr(answer));
        }
    }
}

TEST(TouchScript, MovesFingersOnTheCanvas) {
    const auto file = std::filesystem::temp_directory_path() / ("touches" + std::to_string(getpid()));
    Engine::WriteFile(file,
                      "# a tap\n\n0.5 1 began 960 90 # near the top\n0.25 0 began 0 540\n0.6 1 ended 960 90\n"
                      "0.55 type Anna B. # a name\n");
    Engine::World world;
    Engine::Input input(world);
    Engine::Screen screen(world, 960, 540);
    TouchScript touches(file);
    touches.Report(0.5, input, screen);
    world.Frame(0.01);
    ASSERT_EQ(input.Touches().size(), 2u);
    EXPECT_EQ(input.Touches()[0].Position, Engine::Vector2(0, 270));
    EXPECT_EQ(input.Touches()[1].Position, Engine::Vector2(480, 495));
    EXPECT_EQ(input.Touches()[1].Finger, 1);
    touches.Report(0.55, input, screen);
    world.Frame(0.01);
    EXPECT_EQ(input.Touches()[1].Phase, Engine::TouchPhase::Stationary);
    EXPECT_EQ(input.Strokes().at(0).Text, "Anna B. ");

    Engine::WriteFile(file, "1 key Z\n2 key LeftAlt down\n3 key LeftAlt up\n");
    TouchScript keys(file);
    const auto after = [&](double seconds, Engine::Key key) {
        keys.Report(seconds, input, screen);
        world.Frame(0.01);
        return input.Held(key);
    };
    EXPECT_TRUE(after(1, Engine::KeyOf('Z')));
    EXPECT_FALSE(after(1.5, Engine::KeyOf('Z')));
    EXPECT_TRUE(after(2, Engine::Key::LeftAlt));
    EXPECT_TRUE(after(2.5, Engine::Key::LeftAlt));
    EXPECT_FALSE(after(3, Engine::Key::LeftAlt));

    for (const char *wrong : {"1 0 pressed 1 1", "1 0 began 1", "x 0 began 1 1", "1 0 began 1 1 1", "1 key",
                              "1 key Zz", "1 key Z held", "1 key Z up down"}) {
        Engine::WriteFile(file, wrong);
        EXPECT_THROW(TouchScript{file}, UsageError) << wrong;
    }
    std::filesystem::remove(file);
    EXPECT_THROW(TouchScript{file}, UsageError);
    EXPECT_THROW(TouchScript{file.parent_path()}, UsageError);
}
