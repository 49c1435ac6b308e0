#include "devtools/DebugObjects.h"
#include "devtools/DebugObject.h"
#include "devtools/V2DebugGui.h"
#include "engine/core/Log.h"
#include "match/V2VantikGameManager.h"
#include "startup/GameApplication.h"
#include <gmock/gmock.h>
#include <memory>
#include <string>
#include <vector>

using namespace Ordova;

namespace {
struct DebugObjectsTest : testing::Test {
    std::vector<std::string> Complaints;
    Engine::LogSink Before = Engine::SetLogSink([this](Engine::LogKind kind, std::string_view message) {
        if (kind != Engine::LogKind::Normal) Complaints.emplace_back(message);
    });
    ~DebugObjectsTest() override { Engine::SetLogSink(Before); }

    static std::unique_ptr<GameApplication> Start(std::vector<std::string> arguments) {
        arguments.insert(arguments.end(), {"--match", "carom/practice", "--size", "480x270", "--screenshot",
                                           "never", "--seed", "1"});
        return std::make_unique<GameApplication>(GameOptions::Read(arguments));
    }
};
} // namespace

TEST_F(DebugObjectsTest, OnlyDevelopersHaveThem) {
    const auto game = Start({});
    game->Advance(1);
    EXPECT_FALSE(game->World().FindComponent<DebugObjects>());
}

TEST_F(DebugObjectsTest, AllToolsWorkTogetherAndInTheNextMatchToo) {
    const auto game = Start({"--dev"});
    game->Advance(2);
    auto &gui = *game->World().FindComponent<V2DebugGui>();
    std::vector<Engine::Switch *> tools;
    gui.View.Tools->Object().FindAll(tools);
    EXPECT_GE(tools.size(), 7u);
    for (Engine::Switch *tool : tools) tool->SetOn(true);
    game->Advance(0.1, true);
    gui.Toggle();
    game->Advance(0.1);
    gui.View.Start->Click(); // eight-ball
    game->Advance(2);
    game->Advance(0.1, true);
    const auto &balls = game->World().FindComponent<V2VantikGameManager>()->Balls;
    ASSERT_EQ(balls.size(), 16u);
    for (const auto &ball : balls) EXPECT_TRUE(ball->Find<DebugObject>());
    for (Engine::Switch *tool : tools) tool->SetOn(false);
    game->Advance(0.1, true);
    EXPECT_FALSE(game->World().FindComponent<DebugObject>());
    EXPECT_THAT(Complaints, testing::IsEmpty());
}
