/*
 * Tests which balls the snooker judge holds to be on, what a shot scores or costs, when colours
 * return, and the rules for free balls, conceding and practice. Shots written as text go through
 * Play(), which compares the foul, both totals and the next player. Tests also set ball states and
 * places by hand; the judge is not told of that and catches up at the end of a turn. The free ball
 * tests share a fixture with one red and an empty line to it.
 */
#include "match/StagedMatch.h"
#include <gmock/gmock.h>

using namespace Ordova;
using Foul = OrdovaNetwork::SnookerFoulType;
using Type = OrdovaNetwork::SnookerBallType;
using testing::ElementsAre;

namespace {
struct Snooker : StagedMatch {
    explicit Snooker(GameType game = GameType::Snooker, MatchType kind = MatchType::Hotseat)
        : StagedMatch(game, kind) {}
    SnookerRules &Judge() { return Rules<SnookerRules>(); }
    StagedSnookerBall &Colour(const char *name) { return *Ball(name).Find<StagedSnookerBall>(); }
    // Keeps the first reds of the list, since the counter runs down for reds alone: with left = 1
    // the first finds 1 and stays, the second finds 0 and is pocketed. Reds that are already down
    // are not brought back.
    void RemoveReds(int left) {
        for (const auto &ball : Judge().GetBallList())
            if (ball->BallType == Type::Red && left-- <= 0)
                static_cast<StagedSnookerBall &>(*ball).State = BallState::Pocketed;
    }
    void Place(const char *name, Engine::Vector3 place) { Ball(name).Transform.SetPosition(place); }

    struct Row {
        const char *Shot;
        Foul ItsFoul;
        int Ann, Bob; // points
        const char *Next;
    };
    // Hides StagedMatch::Play(), so tests that want a bare shot name the base class. The points in
    // a row are running totals, not what the shot earned.
    void Play(std::initializer_list<Row> rows) {
        for (const Row &row : rows) {
            SCOPED_TRACE(row.Shot);
            EXPECT_EQ(StagedMatch::Play(row.Shot), row.Next);
            EXPECT_EQ(Judge().SnookyFoul.Foul, row.ItsFoul);
            EXPECT_EQ(Ann().Points, row.Ann);
            EXPECT_EQ(Bob().Points, row.Bob);
        }
    }
};
} // namespace

TEST(SnookerRules, RedsAndColours) {
    Snooker match;
    // A foul costs at least four, and more if a dearer ball is involved: the pink hit instead of a
    // red gives Ann 15 + 6 = 21 and the jumping black 21 + 7 = 28, but the potted green, worth
    // three, gives Bob 9 + 4 = 13. A red that falls with the cue ball scores nothing.
    match.Play({
        {"hit red1, pot red1", Foul::NoFoul, 1, 0, "Ann"},
        {"hit blue, pot blue", Foul::NoFoul, 6, 0, "Ann"},
        {"hit red2, pot red2, pot red3", Foul::NoFoul, 8, 0, "Ann"},
        {"hit black, pot black", Foul::NoFoul, 15, 0, "Ann"},
        {"hit red4", Foul::NoFoul, 15, 0, "Bob"},
        {"hit red4, pot red4", Foul::NoFoul, 15, 1, "Bob"},
        {"hit pink", Foul::NoFoul, 15, 1, "Ann"},
        {"", Foul::HitNone, 15, 5, "Bob"},
        {"hit pink, pot red5", Foul::HitWrong, 21, 5,
         "Ann"}, // six for the pink; the red's four don't replace them
        {"hit red6, pot red6, pot cue", Foul::CueBallPocketed, 21, 9, "Bob"},
        {"hit red7, off black", Foul::OtherJumpOff, 28, 9, "Ann"},
        {"hit red7, pot green", Foul::WrongPocketed, 28, 13, "Bob"},
    });
    EXPECT_TRUE(match.Colour("black").IsOnTable());
    EXPECT_TRUE(match.Colour("green").IsOnTable());
}

TEST(SnookerRules, TwoColoursInOneShotAreAFoul) {
    Snooker match;
    match.Play({
        {"hit red1, pot red1", Foul::NoFoul, 1, 0, "Ann"},
        {"hit blue, pot blue, pot pink", Foul::WrongPocketed, 1, 6, "Bob"},
    });
    EXPECT_TRUE(match.Colour("blue").IsOnTable());
    EXPECT_TRUE(match.Colour("pink").IsOnTable());
}

TEST(SnookerRules, TheColoursInOrder) {
    Snooker match;
    match.RemoveReds(1);
    match.Ann().Points = 10;
    match.Play({
        {"hit red1, pot red1", Foul::NoFoul, 11, 0, "Ann"},
        {"hit black, pot black", Foul::NoFoul, 18, 0, "Ann"}, // the free choice: it comes back
        {"hit green", Foul::HitWrong, 18, 4, "Bob"},
        {"hit yellow, pot yellow", Foul::NoFoul, 18, 6, "Bob"},
        {"hit green, pot green", Foul::NoFoul, 18, 9, "Bob"},
        {"hit brown, pot brown", Foul::NoFoul, 18, 13, "Bob"},
        {"hit blue, pot blue", Foul::NoFoul, 18, 18, "Bob"},
        {"hit pink", Foul::NoFoul, 18, 18, "Ann"},
        {"hit pink, pot pink, pot cue", Foul::CueBallPocketed, 18, 24, "Bob"}, // the pink comes back
        {"hit pink, pot pink", Foul::NoFoul, 18, 30, "Bob"},
        {"hit black, pot black", Foul::NoFoul, 18, 37, "Bob wins"},
    });
    EXPECT_FALSE(match.Colour("yellow").IsOnTable());
}

TEST(SnookerRules, AFoulWithTheLastRedForfeitsTheFreeChoice) {
    Snooker match;
    match.RemoveReds(1);
    match.StagedMatch::Play("hit red1, pot red1, pot cue");
    EXPECT_THAT(match.Judge().BallOnTypes, ElementsAre(Type::Yellow));
}

// Shots that people argue about.
TEST(SnookerRules, UnusualShots) {
    // Reds that leave the table do not return: after red1 jumps off, two reds leave Red on and one
    // leaves Yellow. Leaving a touching ball counts as hitting it if it is on, so "leave red1"
    // costs nothing. If it is not on it counts for nothing, and "leave pink" alone costs the four
    // of a miss, not six.
    const struct {
        int Reds;             // on the table
        const char *Down;     // colours that were potted in order
        const char *Shots[2]; // Ann's; a pot before the shot in question, or nothing
        int Ann, Bob;         // points
        std::vector<Type> NextOn;
    } cases[] = {
        {1, "", {"", "hit red1, pot red1, pot blue"}, 0, 5, {Type::Yellow}},
        {1, "", {"hit red1, pot red1", "hit black, pot black, pot yellow"}, 1, 7, {Type::Yellow}},
        {0, "", {"", "hit yellow, pot green"}, 0, 4, {Type::Yellow}},
        {0, "", {"", "hit yellow, pot yellow, pot green"}, 0, 4, {Type::Yellow}},
        {0, "yellow green brown blue", {"", "hit pink, pot pink, pot black"}, 0, 7, {Type::Pink}},
        {0, "yellow green brown blue", {"hit pink, pot pink", "hit black, off black"}, 6, 7, {Type::Black}},
        {2, "", {"", "hit red1, off red1"}, 0, 4, {Type::Red}},
        {1, "", {"", "hit red1, off red1"}, 0, 4, {Type::Yellow}},
        // The cue ball lies touching a ball and is played away from it.
        {2, "", {"", "leave red1"}, 0, 0, {Type::Red}},
        {2, "", {"", "leave red1, hit pink"}, 0, 0, {Type::Red}},
        {2, "", {"", "leave pink"}, 0, 4, {Type::Red}},
        {2, "", {"", "leave pink, hit red1"}, 0, 0, {Type::Red}},
        {2, "", {"hit red1, pot red1", "leave blue"}, 1, 0, {Type::Red}},
        {2, "", {"hit red1, pot red1", "leave blue, hit red2"}, 1, 0, {Type::Red}},
        {2, "", {"hit red1, pot red1", "leave blue, hit black, pot black"}, 8, 0, {Type::Red}},
        {2, "", {"hit red1, pot red1", "leave blue, hit red2, hit black, pot black"}, 1, 7, {Type::Red}},
    };
    for (const auto &row : cases) {
        SCOPED_TRACE(row.Shots[1]);
        Snooker match;
        match.RemoveReds(row.Reds);
        std::istringstream down(row.Down);
        for (std::string colour; down >> colour;) match.Colour(colour.c_str()).State = BallState::Pocketed;
        if (row.Reds == 0) { // two misses tell the judge
            // The reds were taken away without a report, so the judge still expects one. Two
            // misses also bring the table back to Ann, and the points they gave away are cleared.
            match.StagedMatch::Play("");
            match.StagedMatch::Play("");
            match.Ann().Points = match.Bob().Points = 0;
        }
        if (*row.Shots[0]) match.StagedMatch::Play(row.Shots[0]);
        match.StagedMatch::Play(row.Shots[1]);
        EXPECT_EQ(match.Ann().Points, row.Ann);
        EXPECT_EQ(match.Bob().Points, row.Bob);
        EXPECT_EQ(match.Judge().BallOnTypes, row.NextOn);
        // A colour may be missing only if it was down before or Ann potted it in the shot before.
        // What falls or jumps in the shot in question must be back.
        for (const char *colour : {"yellow", "green", "brown", "blue", "pink", "black"})
            EXPECT_EQ(match.Colour(colour).IsOnTable(),
                      std::string(row.Down).find(colour) == std::string::npos &&
                          std::string(row.Shots[0]).find(colour) == std::string::npos)
                << colour;
    }
}

TEST(SnookerRules, TheLastBlack) {
    Snooker match;
    match.RemoveReds(0);
    for (const char *colour : {"yellow", "green", "brown", "blue", "pink"})
        match.Colour(colour).State = BallState::Pocketed;
    match.StagedMatch::Play(""); // from now on the black is on
    // The miss brought Bob to the table. His lead of seven is just what his foul on the black
    // gives Ann, so the score is level and the match goes on.
    match.Bob().Points = 7;
    match.Play({
        {"hit black, pot black, pot cue", Foul::CueBallPocketed, 7, 7, "Ann"}, // it comes back
        {"hit black", Foul::NoFoul, 7, 7, "Bob"},
        {"hit black", Foul::NoFoul, 7, 7, "Ann"},
    });
    match.Bob().Points = 14;
    match.Play({
        {"hit black, pot black", Foul::NoFoul, 14, 14, "Ann"}, // level: it comes back, she plays on
        {"hit black, pot black", Foul::NoFoul, 21, 14, "Ann wins"},
    });
}

TEST(SnookerRules, ClockAndSkip) {
    Snooker match;
    match.Judge().BeginTurn();
    match.Judge().TimerRunout = true;
    match.Judge().EndTurn();
    EXPECT_EQ(match.Judge().SnookyFoul,
              (SnookerRules::SnookerFoul{Foul::TimeUp, SnookerRules::PenaltyType::Default}));
    EXPECT_EQ(match.Bob().Points, 4);
    match.Judge().BeginTurn();
    match.Judge().SkipTurn = true;
    match.Judge().EndTurn();
    EXPECT_FALSE(match.Judge().IsFaul());
    EXPECT_TRUE(match.Judge().HasLostTurn());
}

// The cue ball lies at x = -15, the only red at x = 5; the way between is empty unless a test puts something
// there.
struct SnookerFreeBallTest : testing::Test {
    Snooker Match;
    SnookerFreeBallTest() {
        Match.RemoveReds(1);
        Match.Place("red1", {5, 0, 0});
        const char *colours[] = {"yellow", "green", "brown", "blue", "pink", "black"};
        for (int n = 0; n < 6; ++n) {
            // The spots run from x = -18 to x = -28 at z = 9, all behind the cue ball, so a colour
            // blocks the way to the red just when a test moves it or its spot.
            Match.Colour(colours[n]).Spot = {-18 - 2 * n, 0, 9};
            Match.Place(colours[n], Match.Colour(colours[n]).Spot);
        }
    }
    bool IsFree() { return Match.Judge().CheckIfItsFreeBall(); }
};

TEST_F(SnookerFreeBallTest, BothSidesOfSomeBallOnMustBeInReach) {
    EXPECT_FALSE(IsFree());
    // Halfway along the line the blue hides the red. At z = 1.2 it still covers one side, which is
    // enough for a free ball; at 2.5 both sides are open.
    Match.Place("blue", {-5, 0, 0});
    EXPECT_TRUE(IsFree());
    Match.Place("blue", {-5, 0, 1.2}); // hides one side
    EXPECT_TRUE(IsFree());
    Match.Place("blue", {-5, 0, 2.5});
    EXPECT_FALSE(IsFree());
    Match.Place("blue", {-15.999, 0, 0}); // touches the cue ball from behind
    EXPECT_FALSE(IsFree());
}

TEST_F(SnookerFreeBallTest, RedsDontHideReds) {
    // RemoveReds(1) had pocketed this one; it comes back where the blue gave a free ball above.
    // Either red is on, so a red in the way is itself a ball to play.
    auto &second = static_cast<StagedSnookerBall &>(*Match.Judge().GetBallList()[1]);
    second.State = BallState::OnTable;
    Match.Place("red2", {-5, 0, 0});
    EXPECT_FALSE(IsFree());
}

TEST_F(SnookerFreeBallTest, ColoursCountWhereTheyWillReturn) {
    Match.Colour("blue").Spot = {-5, 0, 0}; // back on its spot it hides the red
    // Potting the blue with a red on is a foul, and when the turn is judged the blue must count as
    // lying on its spot, not as gone.
    Match.StagedMatch::Play("hit blue, pot blue");
    EXPECT_TRUE(Match.Judge().IsFreeBall());
}

TEST_F(SnookerFreeBallTest, NoneWithoutABallToNominate) {
    // A free ball needs a ball that can be nominated. Here the blue hides the red but is itself
    // open on both sides.
    Match.Place("blue", {-13.5, 0, 0});
    for (const char *colour : {"yellow", "green", "brown", "pink", "black"})
        Match.Colour(colour).State = BallState::Pocketed;
    EXPECT_TRUE(IsFree()); // the blue itself
    Match.Place("blue", {-5, 0, 0.8});
    Match.Colour("pink").State = BallState::OnTable;
    Match.Place("pink", {-5, 0, -0.8}); // each hides a side of the other
    EXPECT_FALSE(IsFree());
}

TEST_F(SnookerFreeBallTest, ScoresAsTheBallOn) {
    Match.Place("blue", {-5, 0, 0});
    const auto places = Match.Judge().HittableNotOnBallPositions();
    EXPECT_THAT(places, testing::Contains(Engine::Vector3(-5, 0, 0)));
    EXPECT_TRUE(Match.Judge().IsSelectableAsFreeBallTarget(Match.Colour("blue")));

    Match.Judge().FreeBall_TargetSelected(int(Type::Blue));
    // The blue stands in for a red: it scores 1 instead of 5, comes back, and the six colours are
    // on next.
    Match.Play({{"hit blue, pot blue", Foul::NoFoul, 1, 0, "Ann"}}); // as a red
    EXPECT_TRUE(Match.Colour("blue").IsOnTable());
    EXPECT_EQ(Match.Judge().BallOnTypes.size(), 6u);
    EXPECT_FALSE(Match.Judge().IsFreeBallActive());
}

TEST_F(SnookerFreeBallTest, OnlyTheNominatedBallMayBePlayed) {
    for (const auto &[shot, penalty] : {std::pair{"hit red1", 4}, {"hit blue, pot blue, pot red1", 5}}) {
        SCOPED_TRACE(shot);
        Snooker match;
        match.Judge().FreeBall_TargetSelected(int(Type::Blue));
        match.StagedMatch::Play(shot);
        EXPECT_EQ(match.Bob().Points, penalty);
    }
}

TEST_F(SnookerFreeBallTest, AmongTheColoursItScoresAsTheLowest) {
    Match.RemoveReds(0);
    // No turn was played after the reds went, so the judge's state is set by hand. The pink then
    // scores the yellow's 2 instead of 6, and the yellow stays on.
    Match.Judge().BallOnTypes = {Type::Yellow};
    Match.Judge().OneMoreTimeAllColors = false;
    Match.Judge().FreeBall_TargetSelected(int(Type::Pink));
    Match.Play({{"hit pink, pot pink", Foul::NoFoul, 2, 0, "Ann"}});
    EXPECT_TRUE(Match.Colour("pink").IsOnTable());
    EXPECT_THAT(Match.Judge().BallOnTypes, ElementsAre(Type::Yellow));
}

// One device missed the end of the turn in which the yellow became the ball on.
TEST(SnookerRules, ARecordRestoresTheJudge) {
    Snooker here, there;
    here.RemoveReds(0);
    there.RemoveReds(0);
    here.StagedMatch::Play("");
    here.StagedMatch::Play("");
    // Without the record this judge would still wait for a red. The points from the two misses do
    // not come with it: Ann ends at 2 and Bob at 0.
    there.Judge().UpdateSnookerRuleData(here.Judge().GetSnookerRuleData());
    there.Play({{"hit yellow, pot yellow", Foul::NoFoul, 2, 0, "Ann"}});
    EXPECT_FALSE(there.Colour("yellow").IsOnTable());
    EXPECT_THAT(there.Judge().BallOnTypes, ElementsAre(Type::Green));
}

TEST(SnookerRules, Conceding) {
    Snooker match; // at one screen: the player at the table
    match.RemoveReds(3);
    // 51 is what three reds with a black each (24) and the six colours (27) can still bring. Ann
    // may concede when she trails by that much; with one point of her own she trails by 50 and may
    // not.
    match.Bob().Points = 3 * 8 + 27;
    match.Judge().BeginTurn();
    EXPECT_TRUE(match.Shown.CanConcede);
    match.Judge().EndTurn();
    match.GamePlayerManager->PassTurn();
    match.Judge().BeginTurn();
    EXPECT_FALSE(match.Shown.CanConcede); // not the leader
    match.GamePlayerManager->PassTurn();
    match.Ann().Points = 1;
    match.Bob().Points = 3 * 8 + 27;
    EXPECT_FALSE(match.Judge().CanPlayerConcede());
}

TEST(SnookerRules, PracticeReturnsColoursWhileThereAreReds) {
    Snooker match(GameType::Snooker, MatchType::Practice);
    match.RemoveReds(1);
    match.Judge().BeginTurnPractice();
    match.Report("pot blue");
    match.Judge().EndTurnPractice();
    EXPECT_TRUE(match.Colour("blue").IsOnTable());
    match.Judge().BallsAreRestingNow();

    // The last red goes down here, and the blue after it stays down, unlike in a match, where the
    // colour after the last red comes back.
    match.Judge().BeginTurnPractice();
    match.Report("pot red1");
    match.Judge().EndTurnPractice();
    match.Judge().BeginTurnPractice();
    match.Report("pot blue");
    match.Judge().EndTurnPractice();
    EXPECT_FALSE(match.Colour("blue").IsOnTable());

    // Racked again, they return again.
    match.Colour("red1").State = match.Colour("blue").State = BallState::OnTable;
    match.Judge().BeginTurnPractice();
    match.Report("pot blue");
    match.Judge().EndTurnPractice();
    EXPECT_TRUE(match.Colour("blue").IsOnTable());
}

// The shot is replayed when the cue ball drops: all lie again where they lay before it, the blue, too.
TEST(SnookerRules, PracticeLeavesAReplayedShotAlone) {
    Snooker match(GameType::Snooker, MatchType::Practice);
    match.Judge().BeginTurnPractice();
    match.Report("pot blue");
    // The replay puts the blue back before the turn ends, so the judge has to look at where the
    // ball is now and not send it to its spot because of the report.
    match.Colour("blue").State = BallState::OnTable;
    match.Judge().EndTurnPractice();
    EXPECT_FALSE(match.Colour("blue").OnItsWay);
}
