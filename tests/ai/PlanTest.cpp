#include "ai/PlanCheck.h"

using namespace Ordova;

TEST(Computer, PlansComeTrue) {
    constexpr int layouts = 12;
    for (const GameType game : {GameType::EightBall, GameType::Snooker, GameType::Carom, GameType::NineBall,
                                GameType::ThreeCushion, GameType::SixRedSnooker}) {
        int isTrue = 0, scored = 0;
        for (int seed = 0; seed < layouts; ++seed) {
            const PlanCheck plan(game, seed);
            isTrue += plan.IsTrue();
            scored += plan.Scored;
        }
        EXPECT_GE(isTrue, layouts * 0.9) << int(game);
        EXPECT_GE(scored, layouts / 2) << int(game);
    }
}

TEST(Computer, InThreeCushionItPlaysOffCushionsFirst) {
    constexpr int layouts = 12;
    int cushionFirst = 0;
    for (int seed = 0; seed < layouts; ++seed)
        cushionFirst += PlanCheck(GameType::ThreeCushion, seed).PlansCushionFirst;
    EXPECT_GE(cushionFirst, layouts * 0.8);
}

TEST(Computer, WithTheBallInHandItPots) {
    constexpr int layouts = 12;
    for (const GameType game : {GameType::EightBall, GameType::NineBall}) {
        int scored = 0;
        for (int seed = 0; seed < layouts; ++seed) scored += PlanCheck(game, seed, true).Scored;
        EXPECT_GE(scored, layouts * 0.9) << int(game);
    }
}

// Who misses by much would lose many matches by an 8 that drops too early.
TEST(Computer, KeepsAwayFromTheEight) {
    constexpr int layouts = 60;
    constexpr double missAngle = 30;
    int moved = 0;
    for (int seed = 0; seed < layouts; ++seed)
        moved += PlanCheck(GameType::EightBall, seed, false, missAngle).MovedEight;
    EXPECT_LE(moved, layouts / 12);
}
