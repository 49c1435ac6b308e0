/*
 * Feeds the eight-ball judge shots written as text and reads back fouls, groups, the next player
 * and the messages. Play() takes a shot from start to verdict, while tests that ask something in
 * the middle of a turn call BeginTurn() and EndTurn() themselves and report events between them.
 * Groups come from a legal pot after the break, and the 8 may be played once the shooter's group
 * is gone.
 */
#include "match/StagedMatch.h"
#include <gmock/gmock.h>

using namespace Ordova;
using enum OrdovaNetwork::EightBallFoul;
using OrdovaNetwork::EightBallType;
using Sheet = std::initializer_list<Shot<OrdovaNetwork::EightBallFoul>>;

namespace {
struct EightBall : StagedMatch {
    EightBall() : StagedMatch(GameType::EightBall) {}
    explicit EightBall(MatchType kind) : StagedMatch(GameType::EightBall, kind) {}
    EightBallRules &Judge() { return Rules<EightBallRules>(); }
    // Ann has cleared the solids, and is at the table.
    void AnnIsOn8() {
        // The 9 on the break keeps Ann at the table without giving her a group; the 1 to 7 in the
        // next shot then make her solids and clear them at once.
        Play("break hit 1, pot 9");
        Play("hit 1, pot 1, pot 2, pot 3, pot 4, pot 5, pot 6, pot 7");
    }
};
} // namespace

TEST(EightBallRules, Break) {
    // A break without a pot needs four different object balls at the cushions: 2, 3, 4, 5 pass,
    // while 2, 3, 4, 4 and the cue ball make just three. The 8 on the break does not end the
    // match, and together with the cue ball it gives the same foul whichever drops first.
    const struct {
        const char *Shot;
        OrdovaNetwork::EightBallFoul Foul;
        const char *Next;
    } breaks[] = {
        {"break hit 1, pot 3", NO_FAUL, "Ann"},
        {"break hit 1, rail 2, rail 3, rail 4, rail 5", NO_FAUL, "Bob"},
        {"break hit 1, rail 2, rail 3, rail 4, rail 4, rail cue", HIT_RAIL_BREAK, "Bob"},
        {"break rail cue", HIT_NONE, "Bob"},
        {"break hit 1, pot 3, pot cue", CUEBALL_POCKETED, "Bob"},
        {"break hit 1, off 3", JUMP_OFF_TABLE, "Bob"},
        {"break hit 1, pot 8", BREAK_EIGHTBALL_POCKETED, "Bob"},
        {"break hit 1, off 8", BREAK_EIGHTBALL_POCKETED, "Bob"},
        {"break hit 1, pot 8, pot cue", BREAK_FAUL, "Bob"},
        {"break hit 1, pot cue, pot 8", BREAK_FAUL, "Bob"},
        {"break hit 8, rail 2, rail 3, rail 4, rail 5", NO_FAUL, "Bob"},
    };
    for (const auto &row : breaks) {
        SCOPED_TRACE(row.Shot);
        EightBall match;
        PlaySheet(match, {Shot{row.Shot, row.Foul, row.Next}});
        EXPECT_EQ(match.Ann().PocketedBallType, EightBallType::None); // the table stays open
    }
}

TEST(EightBallRules, AMatch) {
    EightBall match;
    PlaySheet(match, Sheet{
                         {"break hit 1, pot 12", NO_FAUL, "Ann"},
                         {"hit 9, pot 9, pot cue", CUEBALL_POCKETED, "Bob"}, // a foul gives no group
                         {"hit 10, pot 10, pot 2", NO_FAUL, "Bob"},          // the last pot does: solids
                         {"hit 3, pot 11", NO_FAUL, "Ann"},                  // only a stripe went down
                         {"hit 13, rail 13", NO_FAUL, "Bob"},
                         {"hit 13, hit 3, pot 3", HIT_OTHER, "Ann"},
                         {"hit 8, rail 8", HIT_BALL8, "Bob"},
                         {"hit 1", HIT_RAIL_NONE, "Ann"},
                         {"hit 13, pot 13, pot 14, pot 15", NO_FAUL, "Ann"},
                         {"hit 1, pot 1", HIT_OTHER, "Bob"}, // she is on the 8 now
                         {"hit 4, off 4", JUMP_OFF_TABLE, "Ann"},
                         {"hit 8, hit 5, pot 8", NO_FAUL, "Ann wins"},
                     });
    // The stripes are gone after Ann's 13, 14 and 15, because the 12 from the break, the 9 from
    // her foul and the 10 and 11 that Bob potted count as well. That is why her next contact with
    // the 1 is HIT_OTHER.
    EXPECT_EQ(match.Ann().PocketedBallType, EightBallType::Stripes);
    EXPECT_EQ(match.Bob().PocketedBallType, EightBallType::Solids);
    EXPECT_THAT(match.Shown.Calls, testing::Contains("bed 2"));
}

TEST(EightBallRules, TheEndOnThe8) {
    const std::pair<const char *, const char *> ends[] = {
        {"hit 8, pot 8", "Ann wins"},        {"hit 8, pot 8, pot cue", "Bob wins"},
        {"hit 9, pot 8", "Bob wins"}, // wrong first
        {"hit 8, off 8", "Bob wins"},        {"hit 8, rail 8", "Bob"},
        {"hit 8, pot 8, off 9", "Bob wins"},
    };
    for (const auto &[shot, end] : ends) {
        SCOPED_TRACE(shot);
        EightBall match;
        match.AnnIsOn8();
        EXPECT_EQ(match.Play(shot), end);
        // Among these shots just "hit 8, off 8" ends in this text, so the flag has to stay false
        // when the 8 is potted or another ball leaves the table.
        EXPECT_EQ(match.Judge().HasKnockedOff8, std::string_view(shot).ends_with("off 8"));
    }
    EightBall early;
    early.Play("break hit 1, pot 9");
    early.Play("hit 1, pot 1, pot 2, pot 3, pot 4, pot 5, pot 6");
    EXPECT_EQ(early.Play("hit 7, pot 7, pot 8"), "Bob wins"); // the 8 has to wait for the next shot
}

TEST(EightBallRules, OnlyWhoPlaysOnReadsHisGroupAsATask) {
    EightBall match(MatchType::VersusAI);
    match.Play("break hit 1, rail 2, rail 3, rail 4, rail 5");
    // The 9 makes the computer stripes and Ann solids, so she is told her group while the computer
    // plays on. In the second match she earns her group herself, stays at the table and gets the
    // task instead.
    match.Play("hit 9, pot 9"); // the computer
    EXPECT_EQ(match.Shown.Waiting.back(), " / ID_YouAreBallType");
    EightBall own(MatchType::VersusAI);
    own.Play("break hit 1, pot 9");
    own.Play("hit 1, pot 1");
    EXPECT_EQ(own.Shown.Waiting.back(), " / ID_PotBalls");
}

TEST(EightBallRules, BallsThatMayBeHit) {
    EightBall match;
    match.Play("break hit 1, pot 9");
    match.GameRules->BeginTurn();
    EXPECT_TRUE(match.GameRules->CanHitBall(match.Ball("1")));
    EXPECT_TRUE(match.GameRules->CanHitBall(match.Ball("10")));
    EXPECT_FALSE(match.GameRules->CanHitBall(match.Ball("8")));
    match.Report("hit 1, pot 1, pot 2, pot 3, pot 4, pot 5, pot 6, pot 7");
    match.GameRules->EndTurn();
    match.GameRules->BeginTurn();
    EXPECT_TRUE(match.GameRules->CanHitBall(match.Ball("8")));
    EXPECT_FALSE(match.GameRules->CanHitBall(match.Ball("10")));
}

TEST(EightBallRules, ABallThatDropsAfterTheVerdictCountsAsGone) {
    EightBall match;
    match.Play("break hit 1, pot 9");
    match.Play("hit 1, pot 1, pot 2, pot 3, pot 4, pot 5, pot 6");
    match.Report("pot 7"); // hung in the pocket's mouth
    EXPECT_FALSE(match.GameRules->IsFaul());
    EXPECT_EQ(match.Play("hit 8, pot 8"), "Ann wins");
}

TEST(EightBallRules, EventsAndProgress) {
    EightBall match(MatchType::Normal); // against a person elsewhere
    std::string told;
    match.Judge().OnScoreUpdated.Add([&] { told += "score "; });
    match.Judge().OnTurnPassed.Add([&] { told += "pass "; });
    match.Judge().OnScoreGetted.Add([&] { told += "remark "; });
    match.Play("break hit 1, pot 9");
    match.Play("hit 1, pot 1");
    match.Play("hit 2, pot 2, pot 3");
    match.Play("hit 4, pot cue");
    EXPECT_EQ(told, "score score remark remark score pass ");
    EXPECT_THAT(match.Progress,
                testing::ElementsAre(PlayerState::MatchBallPotted2, PlayerState::MatchBallPotted3));
    using enum OrdovaService::ObjectiveType;
    EXPECT_THAT(match.Objectives,
                testing::Contains(PocketTwoBallsAtTheSameTimeInOneTurnInOnlineGame).Times(1));
    // Four balls count: the 9 from the break, then 1, 2 and 3. The cue ball does not, and the
    // objective for two at once comes a single time, for the 2 and 3.
    EXPECT_THAT(match.Objectives, testing::Contains(PocketBallsInEightBallOnlineGame).Times(4));
}

TEST(EightBallRules, ARecordRestoresTheJudge) {
    EightBall here, there;
    here.AnnIsOn8();
    there.Judge().UpdateEightBallRuleData(here.Judge().GetEightBallRuleData());
    EXPECT_EQ(there.Bob().PocketedBallType, EightBallType::Stripes);
    // No ball was potted in this match, so the win rests on the record alone: it must carry that
    // the solids are gone as well as the groups.
    EXPECT_EQ(there.Play("hit 8, pot 8"), "Ann wins");
}
