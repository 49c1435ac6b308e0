#include "match/states/SnookerStates.h"
#include "match/StagedMatch.h"
#include <gmock/gmock.h>

using namespace Ordova;
using enum V2SnookerState::StateType;
using testing::Contains;
using testing::ElementsAre;

namespace {
// A frame with one red at x = 5, the cue ball at x = -15, and the colours out of the way; Ann is about to
// shoot.
struct Frame : StagedMatch {
    explicit Frame(GameType game = GameType::Snooker) : StagedMatch(game) {
        int reds = 0;
        for (const auto &ball : Rules<SnookerRules>().GetBallList()) {
            auto &staged = static_cast<StagedSnookerBall &>(*ball);
            staged.Spot = {-18 - 2. * ball->BallId, 0, 9};
            staged.transform().SetPosition(staged.Spot);
            if (staged.ColoredBall) continue;
            staged.transform().SetPosition({5, 0, 0});
            if (++reds > 1) staged.State = BallState::Pocketed;
        }
        Start();
        PlaceBall();
    }
    void HideRed() { Ball("blue").Transform.SetPosition({-5, 0, 0}); }
};
} // namespace

TEST(SnookerStates, TheFirstTurn) {
    StagedMatch match(GameType::Snooker);
    match.Start();
    EXPECT_EQ(match.State(), Reposition);
    match.PlaceBall();
    EXPECT_EQ(match.State(), Gameplay);
    EXPECT_EQ(match.Turn(), 1);
}

TEST(SnookerStates, WhatFollowsAShot) {
    const struct {
        const char *Shot;
        bool RedHidden;
        int Next;
        const char *Player;
        bool CanSkip;
    } shots[] = {
        {"hit red1, pot red1", false, Gameplay, "Ann", false},
        {"hit red1", false, Gameplay, "Bob", false},
        {"", false, Gameplay, "Bob", true},
        {"", true, FreeBall, "Bob", false},
        {"hit red1", true, Gameplay, "Bob", false}, // no foul, no free ball
        {"hit red1, pot cue", true, Reposition, "Bob", false},
    };
    for (const auto &row : shots) {
        SCOPED_TRACE(row.Shot);
        Frame match;
        if (row.RedHidden) match.HideRed();
        match.Shoot(row.Shot);
        EXPECT_EQ(match.State(), row.Next);
        EXPECT_EQ(match.AtTable(), row.Player);
        EXPECT_EQ(match.Shown.CanSkip, row.CanSkip);
        EXPECT_EQ(match.Turn(), 2);
    }
}

TEST(SnookerStates, ATurnHandedBack) {
    Frame match;
    match.Shoot(""); // Ann fouls; Bob doesn't like the table
    match.GameStateManager->NotifyTurnSkipped(match.Turn());
    EXPECT_EQ(match.AtTable(), "Ann");
    EXPECT_EQ(match.Ann().Points, 0);
    EXPECT_FALSE(match.Shown.CanSkip);
    EXPECT_EQ(match.Turn(), 3);
    EXPECT_EQ(match.Shown.Shown.back(), "ID_HeSkippedTurn"); // read before the next turn's notice
    EXPECT_THAT(match.Shown.Waiting, ElementsAre("ID_Player1Turn / ID_TaskRed"));
}

TEST(SnookerStates, TheClockRunsOut) {
    Frame match;
    match.RunOutOfTime(); // while aiming
    EXPECT_EQ(match.State(), Gameplay);
    EXPECT_EQ(match.AtTable(), "Bob");
    EXPECT_EQ(match.Bob().Points, 4);
    EXPECT_TRUE(match.Shown.CanSkip);
    // What it costs is said at once: what waits is dropped when a placement follows.
    const std::string said = "ID_HeRunOfTime / ID_XLabelled";
    EXPECT_EQ(match.Shown.Shown.back(), said);
    EXPECT_THAT(match.Shown.Waiting, ElementsAre("ID_Player2Turn / ID_TaskRed"));

    match.Shoot("hit red1, pot cue");
    match.RunOutOfTime(); // while placing
    EXPECT_EQ(match.Shown.Shown.back(), said);
    EXPECT_EQ(match.State(), Reposition);
    EXPECT_EQ(match.AtTable(), "Bob");
    EXPECT_FALSE(match.Shown.CanSkip);
}

TEST(SnookerStates, AFreeBall) {
    Frame match;
    match.HideRed();
    match.Shoot("");
    EXPECT_EQ(match.Calls.back(), "choose free ball");
    const auto read = match.Shown.Shown;
    match.Rules<SnookerRules>().FreeBall_TargetSelected(int(OrdovaNetwork::SnookerBallType::Blue));
    EXPECT_EQ(match.Shown.Shown, read); // the foul isn't pushed out
    match.PlaceBall();
    EXPECT_THAT(match.Shown.Waiting, Contains("ID_SelectedAsFreeBall"));
    EXPECT_EQ(match.State(), Gameplay);
    EXPECT_EQ(match.Turn(), 2); // the shot belongs to the nomination's turn
    EXPECT_THAT(match.Rings, ElementsAre(Engine::Vector3(-5, 0, 0)));
    match.Shoot("hit blue, pot blue");
    EXPECT_EQ(match.AtTable(), "Bob");
    EXPECT_EQ(match.Bob().Points, 4 + 1);
}

TEST(SnookerStates, ALevelFrameSaysWhyTheBlackIsBack) {
    Frame match;
    for (const auto &ball : match.SnookerJudge->GetBallList())
        if (ball->BallType != OrdovaNetwork::SnookerBallType::Black)
            static_cast<StagedSnookerBall &>(*ball).State = BallState::Pocketed;
    match.Shoot(""); // from now on the black is on
    match.Ann().Points = match.Bob().Points + 7;
    match.Shoot("hit black, pot black");
    EXPECT_EQ(match.AtTable(), "Bob");
    EXPECT_THAT(match.Shown.Waiting, Contains("ID_BlackIsBack"));
    match.GameRules->BallsAreRestingNow(); // there it lies
    match.Shoot("hit black, pot black");
    EXPECT_EQ(match.State(), Gameover);
}

TEST(SnookerStates, WhoGetsTheTurnHandedBackHasNoFreeBall) {
    Frame match;
    match.HideRed();
    match.RunOutOfTime(); // Ann's
    EXPECT_EQ(match.State(), FreeBall);
    EXPECT_TRUE(match.Shown.CanSkip);
    match.GameStateManager->NotifyTurnSkipped(match.Turn());
    EXPECT_EQ(match.AtTable(), "Ann");
    EXPECT_EQ(match.State(), Gameplay);
    EXPECT_EQ(match.Bob().Points, 4);
}

TEST(SnookerStates, AfterAnUnusedFreeBallANewTurnBegins) {
    Frame match;
    match.HideRed();
    match.Shoot("");
    match.Ball("blue").Transform.SetPosition({0, 0, 9}); // the next one sees the red
    match.RunOutOfTime();
    EXPECT_EQ(match.State(), Gameplay);
    EXPECT_EQ(match.AtTable(), "Ann");
    EXPECT_EQ(match.Turn(), 3);
}

TEST(SnookerStates, FourFoulsInARowGiveTheOtherPlayerTheTableInSixRed) {
    const struct {
        GameType Game;
        bool LastByClock, Beaten;
        bool Given;
    } cases[] = {{GameType::SixRedSnooker, false, false, true},
                 {GameType::SixRedSnooker, true, false, true},
                 {GameType::SixRedSnooker, false, true, false}, // penalties are all that Ann can win by
                 {GameType::Snooker, false, false, false}};
    for (const auto &row : cases) {
        SCOPED_TRACE(&row - cases);
        Frame match(row.Game);
        for (int foul = 1; foul < 4; ++foul) {
            match.Shoot("");
            EXPECT_EQ(match.State(), Gameplay);
            match.Shoot("hit red1");
        }
        if (row.Beaten) match.Bob().Points = 100;
        row.LastByClock ? match.RunOutOfTime() : match.Shoot("");
        EXPECT_EQ(match.AtTable(), "Bob");
        EXPECT_EQ(match.State(), row.Given ? Reposition : Gameplay);
        EXPECT_EQ(match.SnookerJudge->IsFreeReposition(), row.Given);
        EXPECT_EQ(match.Shown.CanSkip, !row.Given);
        Frame other(row.Game); // a device that was away meanwhile
        other.SnookerJudge->UpdateRuleData(match.SnookerJudge->GetRuleData());
        EXPECT_EQ(other.SnookerJudge->IsFreeReposition(), row.Given);
        if (row.Given) match.PlaceBall();
        match.Shoot("hit red1, pot cue"); // Bob's first
        EXPECT_EQ(match.AtTable(), "Ann");
        EXPECT_FALSE(match.SnookerJudge->IsFreeReposition());
    }
}

TEST(SnookerStates, KeepsTheScoreboard) {
    struct Board : StagedScreen {
        std::vector<std::string> Lines;
        void AddBallToSnookerScoreboard(bool left, OrdovaNetwork::SnookerBallType ball) override {
            Lines.push_back((left ? "Ann " : "Bob ") + std::to_string(int(ball)));
        }
        void UpdateSnookerScore(int left, int right, int leftStreak, int rightStreak,
                                bool leftTurn) override {
            std::ostringstream line;
            line << left << " (" << leftStreak << ") " << right << " (" << rightStreak << ") " << leftTurn;
            Lines.push_back(line.str());
        }
    } board;
    StagedMatch match(GameType::Snooker);
    match.Screen = &board;
    match.Start();
    match.PlaceBall();
    match.Shoot("hit red1, pot red1, pot red2");
    match.Shoot("hit blue, pot blue");
    match.Shoot("hit red3, pot pink");
    EXPECT_THAT(board.Lines, ElementsAre("Ann 1", "Ann 1", "2 (2) 0 (0) 1", "Ann 5", "7 (7) 0 (0) 1",
                                         "7 (7) 6 (0) 1", "7 (0) 6 (0) 0"));
}
