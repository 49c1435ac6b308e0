/*
 * Holds the nine-ball judge to two rules: the lowest ball left must be hit first, and the 9 wins
 * on a legal shot but returns after a foul. Respots() reads from the staged 9 how often it was put
 * back, which tells a return from a ball that stayed down.
 */
#include "match/StagedMatch.h"
#include <gmock/gmock.h>

using namespace Ordova;
using enum OrdovaNetwork::NineBallFoul;
using Sheet = std::initializer_list<Shot<OrdovaNetwork::NineBallFoul>>;

namespace {
struct NineBall : StagedMatch {
    NineBall() : StagedMatch(GameType::NineBall) {}
    int Respots() { return Ball("9").Find<StagedPoolBall>()->Respots; }
};
} // namespace

// After the foul with the 2 the 5 is next, since 3 and 4 went down earlier and the 2 stays down as
// well. The 6 that jumped off stays out too, so potting 5, 7 and 8 leaves just the 9.
TEST(NineBallRules, AMatch) {
    NineBall match;
    PlaySheet(match, Sheet{
                         {"break hit 1, rail 2, rail 3, rail 4, rail 5", NoFoul, "Bob"},
                         {"hit 1, pot 1, pot 4", NoFoul, "Bob"},
                         {"hit 2, rail cue", NoFoul, "Ann"},
                         {"hit 3, pot 3", WrongBallFirst, "Bob"}, // the 2 is next; the 3 stays down
                         {"hit 2", HitRailNone, "Ann"},
                         {"rail cue", HitNone, "Bob"},
                         {"hit 2, pot 2, pot cue", CueBallPocketed, "Ann"},
                         {"hit 5, off 6", JumpOffTable, "Bob"},
                         {"hit 5, pot 9, pot cue", CueBallPocketed, "Ann"}, // the 9 comes back
                         {"hit 5, pot 5, pot 7, pot 8", NoFoul, "Ann"},
                         {"hit 9, pot 9", NoFoul, "Ann wins"},
                     });
    EXPECT_EQ(match.Respots(), 1);
}

TEST(NineBallRules, The9) {
    const std::tuple<const char *, const char *, int> shots[] = {
        {"break hit 1, pot 9", "Ann wins", 0},
        {"break hit 1, pot 9, pot cue", "Bob", 1},
        {"hit 1, hit 9, pot 9", "Ann wins", 0}, // combination
        {"hit 1, pot 9, pot cue", "Bob", 1},
        {"hit 9, pot 9", "Bob", 1},
        {"hit 1, off 9", "Bob", 1},
        {"hit 1, pot 9, off 2", "Bob", 1},
    };
    for (const auto &[shot, next, respots] : shots) {
        SCOPED_TRACE(shot);
        NineBall match;
        EXPECT_EQ(match.Play(shot), next);
        EXPECT_EQ(match.Respots(), respots);
    }
}

TEST(NineBallRules, MarksTheBallToHit) {
    NineBall match;
    match.Play("break hit 1, pot 1, pot 2");
    match.GameRules->BeginTurn();
    // With 1 and 2 down the ring lies at the 3, and the contact with it takes the ring away before
    // the turn ends.
    EXPECT_THAT(match.Rings, testing::ElementsAre(Engine::Vector3(3, 0, 0)));
    EXPECT_EQ(match.Shown.Calls.back(), "hit 3");
    EXPECT_TRUE(match.GameRules->CanHitBall(match.Ball("3")));
    EXPECT_FALSE(match.GameRules->CanHitBall(match.Ball("4")));
    match.Report("hit 3");
    EXPECT_THAT(match.Rings, testing::IsEmpty());
}
