#include "engine/core/Log.h"
#include "engine/math/Random.h"
#include "lobby/StartPanel.h"
#include "match_ui/IngameHUD.h"
#include "match_ui/IngameMenu.h"
#include "match_ui/IngameMessageBox.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/MatchResultPanel.h"
#include "startup/MatchPerson.h"
#include <gmock/gmock.h>
using namespace Ordova;

namespace {
// The whole game without a window, from its start screen on. Warnings and errors in its log fail the test.
struct WholeGame : testing::Test {
    std::vector<std::string> Complaints;
    Engine::LogSink Before = Engine::SetLogSink([this](Engine::LogKind kind, std::string_view message) {
        if (kind != Engine::LogKind::Normal) Complaints.emplace_back(message);
    });
    GameApplication Game{GameOptions::Read({"--size", "1280x720", "--screenshot", "never", "--seed", "1"})};
    MatchPerson Ann{Game};

    ~WholeGame() override {
        EXPECT_THAT(Complaints, testing::IsEmpty());
        Engine::SetLogSink(Before);
    }
    void Choose(Engine::Ref<Engine::Toggle> Views::Start::*game, Engine::Ref<Engine::Toggle> Views::Start::*kind) {
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.Scene() == "Lobby" && Ann.CanPress(*Ann.The<StartPanel>().View.Play); }));
        const Views::Start &view = Ann.The<StartPanel>().View;
        Ann.Tap(*(view.*game));
        Ann.Tap(*(view.*kind));
        Ann.Tap(*view.Play);
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.Scene() == "Match" && Ann.Match().IsGameStarted; }));
    }
};

using Card = Engine::Ref<Engine::Toggle> Views::Start::*;
struct WholeMatch : WholeGame, testing::WithParamInterface<std::pair<const char *, Card>> {};
} // namespace

TEST_P(WholeMatch, FromThePlayButtonToTheResultAndBack) {
    Choose(GetParam().second, &Views::Start::Hotseat);
    V2VantikGameManager &match = Ann.Match();
    Ann.Carelessness = 0.25;
    while (!match.IsGameOver) {
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.IsAsked() || match.IsGameOver; }, 60));
        if (match.IsGameOver) break;
        if (Ann.Shots > 20) Ann.Carelessness = 0;
        Ann.Play();
        ASSERT_LT(Ann.Shots, 400);
        ASSERT_FALSE(HasFailure()) << "shot " << Ann.Shots;
        printf("%d t %.0f state %d turn %d points %d %d\n", Ann.Shots, Game.World().Time(), match.GameStateManager->CurrentState(), match.GameStateManager->TurnNumber, match.GamePlayerManager->ThisPlayer()->Points, match.GamePlayerManager->OtherPlayer()->Points);
    }
    const Views::Result &result = match.IngameUIManager->MatchResultPanel->View;
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.CanPress(*result.Rematch); }));
    Ann.Tap(*result.Rematch);
    ASSERT_TRUE(Ann.WaitFor([&] { return &Ann.Match() != &match && Ann.IsAsked(); }, 20));
    Ann.Play();
    IngameUIManager &screen = *Ann.Match().IngameUIManager;
    Ann.Tap(*screen.Hud->View.Menu);
    Ann.Wait(0.5);
    Ann.Tap(*screen.Menu->View.Leave);
    Ann.Wait(0.5);
    Ann.Tap(*screen.MessageBox->View.First);
    EXPECT_TRUE(Ann.WaitFor([&] { return Ann.Scene() == "Lobby" && Ann.CanPress(*Ann.The<StartPanel>().View.Play); }));
}
INSTANTIATE_TEST_SUITE_P(Games, WholeMatch,
                         testing::Values(std::pair{"EightBall", &Views::Start::EightBall},
                                         std::pair{"NineBall", &Views::Start::NineBall},
                                         std::pair{"Snooker", &Views::Start::Snooker},
                                         std::pair{"SixRed", &Views::Start::SixRed},
                                         std::pair{"Carom", &Views::Start::Carom},
                                         std::pair{"ThreeCushion", &Views::Start::ThreeCushion}),
                         [](const auto &info) { return std::string(info.param.first); });
