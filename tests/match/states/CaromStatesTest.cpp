/*
 * Runs carom matches through the state machine: after Start(), Shoot() or RunOutOfTime() ends a
 * turn, and the tests then read the state, the player at the table, the messages and the
 * scoreboard. Messages are looked up in two places, the one on display and those waiting behind
 * it. The last test covers practice in several games and drives the state manager by hand.
 */
#include "match/states/CaromStates.h"
#include "match/StagedMatch.h"
#include <gmock/gmock.h>

using namespace Ordova;
using enum V2CaromState::StateType;
using testing::ElementsAre;

TEST(CaromStates, AMatch) {
    const struct {
        const char *Shot;
        int Next;
        const char *Player;
    } shots[] = {
        {"hit yellow", Gameplay, "Bob"}, // a foul on the break: he just plays on
        {"hit white, hit red", Gameplay, "Bob"},  {"hit red, off red", Break, "Ann"}, // a new layout
        {"hit red, hit yellow", Gameplay, "Ann"}, {"hit red, hit yellow", Gameplay, "Ann"},
        {"hit red, hit yellow", Gameover, "Ann"},
    };
    StagedMatch match(GameType::Carom);
    match.Start();
    EXPECT_EQ(match.State(), Break);
    int turn = 1;
    for (const auto &row : shots) {
        SCOPED_TRACE(row.Shot);
        // The turn number goes up with every shot, also when the same player stays at the table or
        // the balls are laid out again.
        EXPECT_EQ(match.Turn(), turn++);
        match.Shoot(row.Shot);
        EXPECT_EQ(match.State(), row.Next);
        EXPECT_EQ(match.AtTable(), row.Player);
    }
    EXPECT_EQ(match.Ann().PlayerGameResult, OrdovaNetwork::PlayerGameResultType::Win);
}

TEST(CaromStates, WhatEndedATurnIsReadBeforeTheNextOnesNotice) {
    StagedMatch match(GameType::Carom);
    match.Start();
    match.Shoot("hit yellow");
    // The foul is on display while Bob's own notice still waits. When his time runs out, that
    // notice is gone from the queue and the one for Ann waits instead.
    EXPECT_EQ(match.Shown.Shown.back(), "ID_HeFaulBreak / ID_CaromBreakFoul");
    EXPECT_THAT(match.Shown.Waiting, ElementsAre("ID_Player2Turn / ID_TaskCarom"));
    match.RunOutOfTime();
    EXPECT_EQ(match.Shown.Shown.back(), "ID_HeRunOfTime / ID_Player1Turn");
    EXPECT_THAT(match.Shown.Waiting, ElementsAre("ID_Player1Turn / ID_TaskCarom"));
}

TEST(CaromStates, EachBreakNamesItsTaskBefore) {
    StagedMatch match(GameType::Carom);
    match.Start();
    EXPECT_EQ(match.Shown.Waiting.back(), " / ID_CaromBreakFoul");
    match.Shoot("hit red, off red"); // laid out again
    EXPECT_THAT(match.Shown.Waiting,
                ElementsAre("ID_Player2Turn / ID_CaromBreakFoul", "ID_HotseatBreak / ID_ScorePointsToWin"));
    match.Shoot("hit red");
    EXPECT_EQ(match.Shown.Shown.back(), "ID_Player1Turn / ID_TaskCarom");
}

TEST(CaromStates, EachPlayerHasHisCueBall) {
    StagedMatch match(GameType::ThreeCushion);
    match.Start();
    EXPECT_EQ(match.Calls.back(), "cue at white");
    match.Shoot("hit red");
    EXPECT_EQ(match.Calls.back(), "cue at yellow");
    match.RunOutOfTime();
    EXPECT_EQ(match.State(), Gameplay);
    EXPECT_EQ(match.Calls.back(), "cue at white");
}

TEST(CaromStates, KeepsTheScoreboard) {
    StagedMatch match(GameType::Carom);
    match.Start();
    match.Shoot("hit red, hit yellow");
    match.Shoot("hit yellow, hit red");
    EXPECT_EQ(match.Ann().StreakPoints, 2);
    // CueTurnCount rises when a visit to the table ends, not with a shot: two scoring shots leave
    // it at 0, the miss makes it 1 and ends the streak, while the points stay.
    EXPECT_EQ(match.Ann().CueTurnCount, 0);
    match.Shoot("hit yellow");
    EXPECT_EQ(match.Ann().StreakPoints, 0);
    EXPECT_EQ(match.Ann().CueTurnCount, 1);
    EXPECT_EQ(match.Ann().Points, 2);
}

TEST(PracticeStates, OneShotAfterAnother) {
    for (const GameType game : {GameType::EightBall, GameType::Snooker, GameType::Carom}) {
        StagedMatch match(game, MatchType::Practice);
        match.Start();
        for (int shot = 0; shot < 2; ++shot) {
            EXPECT_EQ(match.State(), 1);
            EXPECT_TRUE(match.CueEnabled);
            match.CueEnabled = false; // by the shot
            match.AreBallsResting = false;
            match.GameStateManager->SyncRequest = true;
            // The balls are not at rest here, so the cue has to stay off. The second round finds
            // out whether the state and the cue came back after PlaceBall().
            match.GameStateManager->Update();
            EXPECT_FALSE(match.CueEnabled);
            match.PlaceBall();
        }
    }
}
