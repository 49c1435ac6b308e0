#include "ai/AiPresiceLevelOverridable.h"
#include <cmath>
#include <gtest/gtest.h>

using namespace Ordova;

static std::string Level(const std::string &name, int from, int to, const char *miss = "2.5") {
    return "<AiPreciseLevel><LevelName>" + name + "</LevelName><MinimumElo>" + std::to_string(from) +
           "</MinimumElo><MaximumElo>" + std::to_string(to) + "</MaximumElo><MissAngle>" + miss +
           "</MissAngle></AiPreciseLevel>";
}
static std::string Table(bool typed, const std::string &games, const std::string &global) {
    return std::string("<?xml version=\"1.0\"?><AiPresiceLevelOverridable xmlns:xsi=\"http://x\">") +
           "<OverrideForGameTypes>" + (typed ? "true" : "false") +
           "</OverrideForGameTypes><GameTypedLevels>" + games +
           "</GameTypedLevels><GlobalGameLevel><AiLevels>" + global +
           "</AiLevels><GameType>GameTypeMax</GameType></GlobalGameLevel></AiPresiceLevelOverridable>";
}

TEST(AiLevels, ThePersonsEloChoosesTheLevel) {
    const auto table =
        AiPresiceLevelOverridable::Read(Table(false, "", Level("weak", -50, 800) + Level("good", 700, 1200)));
    ASSERT_TRUE(table);
    const std::pair<double, const char *> cases[] = {{-50, "weak"}, {-50.9, "weak"},  {800.7, "weak"},
                                                     {801, "good"}, {1200.9, "good"}, {1201, "weak"},
                                                     {-52, "weak"}};
    for (const auto &[elo, name] : cases)
        EXPECT_EQ(table->LevelFor(GameType::Carom, elo).LevelName, name) << elo;
    EXPECT_EQ(table->LevelFor(GameType::Carom, 0).MissAngle, 2.5);
}

TEST(AiLevels, TheFartherABallHasToGoTheLessItStrays) {
    const AiPreciseLevel level{"", 0, 0, 10};
    const std::pair<double, double> cases[] = {{0, 10}, {25, 5}, {50, 0}, {50.1, 0.8}, {70, 0.8}};
    for (const auto &[distance, angle] : cases) EXPECT_NEAR(level.MissAt(distance), angle, 1e-9) << distance;
}

TEST(AiLevels, ADisciplineCanHaveItsOwn) {
    std::string games;
    for (const char *name : {"8", "snooker", "carom", "9", "cushion", "six"})
        games +=
            "<GameLevel><AiLevels>" + Level(name, 0, 9) + "</AiLevels><GameType>Carom</GameType></GameLevel>";
    const auto table = AiPresiceLevelOverridable::Read(Table(true, games, ""));
    ASSERT_TRUE(table);
    EXPECT_EQ(table->LevelFor(GameType::Snooker, 5).LevelName, "snooker");
    EXPECT_EQ(table->LevelFor(GameType::SixRedSnooker, 5).LevelName, "six");
}

TEST(AiLevels, ATableThatCantBeIsRefused) {
    const std::string one = "<GameLevel><AiLevels>" + Level("a", 0, 9) + "</AiLevels></GameLevel>";
    for (const std::string &text :
         {std::string(), std::string("<html>"), Table(false, one, ""), Table(true, one, ""),
          Table(false, "", Level("a", 9, 0)), Table(false, "", Level("a", 0, 9, "2,5")),
          Table(false, "", Level("a", 0, 9, "nan"))})
        EXPECT_FALSE(AiPresiceLevelOverridable::Read(text)) << text;
}

TEST(AiLevels, TheBuiltInTableHasSixLevelsForEveryEloAndDiscipline) {
    const AiPresiceLevelOverridable table = AiPresiceLevelOverridable::BuiltIn();
    for (const GameType game : {GameType::EightBall, GameType::Snooker, GameType::Carom, GameType::NineBall,
                                GameType::ThreeCushion, GameType::SixRedSnooker}) {
        std::vector<double> angles;
        for (double elo = -3000; elo < 5000; elo += 0.5) {
            const AiPreciseLevel &level = table.LevelFor(game, elo);
            EXPECT_TRUE(level.MinimumElo <= std::trunc(elo) && std::trunc(elo) <= level.MaximumElo) << elo;
            if (angles.empty() || angles.back() != level.MissAngle) angles.push_back(level.MissAngle);
        }
        EXPECT_EQ(angles.size(), 6u);
        EXPECT_TRUE(std::is_sorted(angles.rbegin(), angles.rend())) << int(game);
    }
}
