/*
 * Plays scripted shots against the judge for carom and three-cushion and compares the foul, the
 * points and who comes next. Contacts, cushions and jumps are written as text in the order they
 * happen, and that order decides the result: both other balls must be met, and in three-cushion
 * the cue ball needs three cushions before it meets the second.
 */
#include "match/StagedMatch.h"

using namespace Ordova;
using enum OrdovaNetwork::CaromFoul;
using Sheet = std::initializer_list<Shot<OrdovaNetwork::CaromFoul>>;

// Ann has the white ball, Bob the yellow one. Three points win.
TEST(CaromRules, AMatch) {
    StagedMatch match(GameType::Carom);
    PlaySheet(match,
              Sheet{
                  {"break hit red, hit yellow", NoFoul, "Ann"},
                  {"hit yellow, hit red", NoFoul, "Ann"},
                  {"hit yellow, hit yellow", NoFoul, "Bob"},
                  {"hit white, hit red, off red", JumpOffTable, "Ann"},           // no point
                  {"break hit yellow, off red, hit yellow", JumpOffTable, "Bob"}, // asks for a new layout
                  {"break hit white, off red", JumpOffTable, "Ann"},
                  {"break hit yellow, hit red", OpponentCueBallHit, "Bob"},
                  {"hit red, rail cue, hit white", NoFoul, "Bob"},
                  {"rail cue", NoFoul, "Ann"},
                  {"hit red, hit yellow", NoFoul, "Ann wins"},
              });
    // Ann's points come from the first, second and last shots. In the seventh she meets both balls
    // too, but yellow first on a break is a foul and earns nothing.
    EXPECT_EQ(match.Ann().Points, 3);
    EXPECT_EQ(match.Bob().Points, 1);
}

TEST(CaromRules, ThreeCushionsBeforeTheSecondBall) {
    const std::pair<const char *, const char *> shots[] = {
        {"rail cue, rail cue, rail cue, hit red, hit yellow", "Ann"},
        {"hit red, rail cue, rail cue, rail cue, hit yellow", "Ann"},
        {"rail cue, hit yellow, rail cue, rail cue, rail cue, hit red", "Ann"},
        {"hit red, rail cue, rail cue, hit yellow, rail cue", "Bob"}, // the third came too late
        {"hit red, rail cue, rail cue, hit yellow, rail cue, hit red", "Bob"},
        {"hit red, rail red, rail red, rail cue, hit yellow", "Bob"}, // the red's cushions don't count
        {"rail cue, rail cue, rail cue, rail cue, hit red", "Bob"},
    };
    for (const auto &[shot, next] : shots) {
        SCOPED_TRACE(shot);
        StagedMatch match(GameType::ThreeCushion);
        EXPECT_EQ(match.Play(shot), next);
        EXPECT_EQ(match.Ann().Points, next == std::string("Ann"));
    }
}

TEST(CaromRules, OnlyTheShootersBallCounts) {
    StagedMatch match(GameType::Carom);
    match.GameRules->BeginTurn();
    // This contact is between red and yellow, without Ann's white. Were it counted as hers, the
    // yellow reported next would complete a point.
    match.GameRules->OnCueBallHit(match.Ball("red"), match.Ball("yellow"));
    match.Report("hit yellow");
    match.GameRules->EndTurn();
    EXPECT_EQ(match.Ann().Points, 0);
}
