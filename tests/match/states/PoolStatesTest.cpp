#include "match/states/PoolStates.h"
#include "match/StagedMatch.h"
#include <gmock/gmock.h>

using namespace Ordova;
using testing::ElementsAre;
using enum PoolState::StateType;

TEST(PoolStates, FromTheBreakToTheResult) {
    StagedMatch match(GameType::EightBall);
    match.Start();
    EXPECT_EQ(match.State(), BreakReposition);
    EXPECT_EQ(match.Calls.back(), "place behind line");
    EXPECT_FALSE(match.CueEnabled);
    match.PlaceBall();
    EXPECT_EQ(match.State(), Break);
    EXPECT_EQ(match.Turn(), 1); // the shot belongs to the placement's turn
    EXPECT_TRUE(match.CueEnabled);

    match.Shoot("hit 1, pot 9"); // the turn stays, and a new one begins
    EXPECT_EQ(match.State(), Gameplay);
    EXPECT_EQ(match.Turn(), 2);
    EXPECT_EQ(match.AtTable(), "Ann");
    match.Shoot("hit 1, pot 1, pot cue");
    EXPECT_EQ(match.State(), FaulReposition);
    EXPECT_EQ(match.Calls.back(), "place anywhere");
    EXPECT_EQ(match.AtTable(), "Bob");
    match.PlaceBall();
    match.Shoot("hit 2, pot 8"); // he may not
    EXPECT_EQ(match.State(), Gameover);
    EXPECT_EQ(match.Ann().PlayerGameResult, OrdovaNetwork::PlayerGameResultType::Win);
    EXPECT_THAT(match.Calls, testing::Contains("result").Times(1));
    EXPECT_FALSE(match.CueEnabled);
}

TEST(PoolStates, AFoulOnTheBreak) {
    const struct {
        GameType Game;
        const char *Shot;
        int Next;
        bool NewRack;
    } breaks[] = {
        {GameType::EightBall, "hit 1, pot 8", BreakReposition, true},
        {GameType::EightBall, "hit 1, pot cue, pot 8", BreakReposition, true},
        {GameType::EightBall, "hit 1, pot cue", FaulReposition, false},
        {GameType::NineBall, "hit 1, pot 9, pot cue", FaulReposition, false},
        {GameType::NineBall, "hit 2, pot 8", FaulReposition, false},
    };
    for (const auto &row : breaks) {
        SCOPED_TRACE(row.Shot);
        StagedMatch match(row.Game);
        match.Start();
        match.PlaceBall();
        match.Shoot(row.Shot);
        EXPECT_EQ(match.State(), row.Next);
        EXPECT_EQ(match.AtTable(), "Bob");
        EXPECT_EQ(testing::Value(match.Calls, testing::Contains("rack")), row.NewRack);
        // The message names the player who breaks next, and he hears it, too.
        if (row.NewRack) EXPECT_THAT(match.Shown.Calls, ElementsAre("you break", "you break"));
        EXPECT_EQ(match.Shown.Shown.back().ends_with("ID_HotseatBreak"), row.NewRack)
            << match.Shown.Shown.back();
    }
}

TEST(PoolStates, TheClockRunsOut) {
    for (const GameType game : {GameType::EightBall, GameType::NineBall}) {
        StagedMatch match(game);
        const bool eightBall = game == GameType::EightBall;
        const int missedBreak = eightBall ? BreakReposition : FaulReposition;
        const std::string said =
            eightBall ? "ID_HeRunOfTime / ID_HotseatBreak" : "ID_HeRunOfTime / ID_HeHasBallHand";
        match.Start();
        match.GameStateManager->NotifyTurnTimerRunout(7); // another turn's: ignored
        EXPECT_EQ(match.AtTable(), "Ann");
        match.RunOutOfTime(); // while placing
        EXPECT_EQ(match.State(), missedBreak);
        EXPECT_EQ(match.AtTable(), "Bob");
        EXPECT_EQ(match.Shown.Shown.back(), said);
        EXPECT_EQ(match.Turn(), 2);
        match.PlaceBall();
        match.RunOutOfTime(); // while aiming
        EXPECT_EQ(match.State(), missedBreak);
        EXPECT_EQ(match.AtTable(), "Ann");
        EXPECT_EQ(match.Shown.Shown.back(), said);
        EXPECT_EQ(match.Turn(), 3);
    }
}

TEST(PoolStates, WhoNeverPlayedBreaksWithoutPlacing) {
    StagedMatch match(GameType::EightBall);
    match.NewUser = true;
    match.Start();
    EXPECT_EQ(match.State(), Break);
    EXPECT_EQ(match.Turn(), 1);
    EXPECT_TRUE(match.CueEnabled);
    EXPECT_THAT(match.Calls, testing::Contains("rack"));
}

TEST(PoolStates, A9ThatComesBackIsWaitedFor) {
    StagedMatch match(GameType::NineBall);
    match.Start();
    match.PlaceBall();
    match.IsNineBallResting = false;
    match.Shoot("hit 1, pot 1");
    EXPECT_EQ(match.State(), Break);
    match.IsNineBallResting = true;
    match.Shoot("");
    EXPECT_EQ(match.State(), Gameplay);
}

TEST(PoolStates, AResultFromOutsideStands) {
    StagedMatch match(GameType::NineBall);
    match.Start();
    match.GameStateManager->TryGameOver(GameType::NineBall);
    EXPECT_EQ(match.State(), Gameover);
    EXPECT_THAT(match.Calls, testing::Not(testing::Contains("result")));
}

TEST(PoolStates, ANewBreakIsAnnouncedOnce) {
    StagedMatch match(GameType::EightBall);
    match.Start();
    match.PlaceBall();
    match.RunOutOfTime();
    EXPECT_THAT(match.Shown.Waiting, ElementsAre("ID_HotseatBreak / ID_GoodLuck"));
}

// What ended a turn is read before the next turn's notice.
TEST(PoolStates, NoticesWaitForEachOther) {
    StagedMatch match(GameType::EightBall);
    match.Start();
    match.PlaceBall();
    match.Shoot("hit 1, pot 2");
    match.Shoot("hit 1, pot cue");
    EXPECT_EQ(match.Shown.Shown.back(), "ID_HePottedCueBall / ID_HeHasBallHand");
    EXPECT_THAT(match.Shown.Waiting, ElementsAre("ID_Player2Turn / ID_TaskOpenTable"));
    match.PlaceBall();
    match.Shoot("hit 1, rail 1"); // no foul: the turn's notice comes at once
    EXPECT_EQ(match.Shown.Shown.back(), "ID_Player1Turn / ID_TaskOpenTable");
    EXPECT_THAT(match.Shown.Waiting, testing::IsEmpty());
    match.RunOutOfTime();
    EXPECT_EQ(match.Shown.Shown.back(), "ID_HeRunOfTime / ID_HeHasBallHand");
    EXPECT_THAT(match.Shown.Waiting, ElementsAre("ID_Player2Turn / ID_TaskOpenTable"));
}

TEST(PoolStates, AtOneScreenBothPlayersAreCalledAlike) {
    for (const MatchType kind : {MatchType::Hotseat, MatchType::VersusAI}) {
        StagedMatch match(GameType::NineBall, kind);
        match.Start();
        match.PlaceBall();
        std::string about[2];
        for (std::string &message : about) {
            match.Shoot("hit 2");
            message = match.Shown.Shown.back();
            match.PlaceBall();
        }
        EXPECT_EQ(about[0] == about[1], kind == MatchType::Hotseat) << about[0] << " - " << about[1];
    }
}

TEST(PoolStates, AgainstTheComputer) {
    StagedMatch match(GameType::EightBall, MatchType::VersusAI);
    match.Start();
    match.PlaceBall();
    match.Calls.clear();
    match.Shoot("hit 1, rail 2, rail 3, rail 4, rail 5");
    EXPECT_THAT(match.Calls, ElementsAre("agent stops", "turn 2", "agent"));
    EXPECT_FALSE(match.CueEnabled);
}
