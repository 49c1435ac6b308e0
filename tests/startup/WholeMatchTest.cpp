#include "match_ui/IngameUIManager.h"
#include "match_ui/MatchResultPanel.h"
#include "startup/WholeGame.h"
using namespace Ordova;

struct WholeMatch : WholeGame, testing::WithParamInterface<WholeGame::Discipline> {};

TEST_P(WholeMatch, FromThePlayButtonToTheResultAndBack) {
    Enter(GetParam().ItsCard, &Views::Solo::Hotseat);
    V2VantikGameManager &match = Ann.Match();
    Ann.Carelessness = 0.25;
    while (!match.IsGameOver) {
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.IsAsked() || match.IsGameOver; }, 60));
        if (match.IsGameOver) break;
        if (Ann.Shots > 20) Ann.Carelessness = 0;
        Ann.Play();
        ASSERT_LT(Ann.Shots, 400);
        ASSERT_FALSE(HasFailure()) << "shot " << Ann.Shots;
    }
    const Views::Result &result = match.IngameUIManager->MatchResultPanel->View;
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.CanPress(*result.Rematch); }));
    Ann.Wait(2); // the figures count up
    const V2PlayerManager &players = *match.GamePlayerManager;
    const bool firstWon = players.GameResult() == GameResultType::Player1Win;
    EXPECT_EQ(result.Title->Shown(), firstWon ? "Player 1 wins" : "Player 2 wins");
    EXPECT_EQ(result.GamesMe->Shown() + ":" + result.GamesRival->Shown(), firstWon ? "1:0" : "0:1");
    if (!IsPool(match.TheGameType))
        EXPECT_EQ(players.ThisPlayer()->Points > players.OtherPlayer()->Points, firstWon);
    Ann.Tap(*result.Rematch);
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.IsAsked(); }, 20));
    Ann.Play();
    Ann.Leave();
    EXPECT_TRUE(Ann.WaitFor([&] { return IsAtStart(); }));
}
INSTANTIATE_TEST_SUITE_P(Games, WholeMatch, testing::ValuesIn(WholeGame::Disciplines),
                         [](const auto &info) { return info.param.Name; });
