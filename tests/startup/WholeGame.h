#pragma once
#include "engine/core/Log.h"
#include "home/MainPanel.h"
#include "home/PlayPanel.h"
#include "home/PracticePanel.h"
#include "startup/MatchPerson.h"
#include <gmock/gmock.h>

// The whole game without a window, from its start screen on, and a person before it. Warnings and errors in
// the log fail the test. --gtest_random_seed=N plays another game.
struct WholeGame : testing::Test {
    using Card = Engine::Ref<Engine::Button> Views::Play::*;
    using Way = Engine::Ref<Engine::Button> Views::Solo::*;
    struct Discipline {
        const char *Name;
        Card ItsCard;
    };
    static constexpr Discipline Disciplines[] = {
        {"EightBall", &Views::Play::EightBall}, {"NineBall", &Views::Play::NineBall},
        {"Snooker", &Views::Play::Snooker},     {"SixRed", &Views::Play::SixRed},
        {"Carom", &Views::Play::Carom},         {"ThreeCushion", &Views::Play::ThreeCushion}};

    std::vector<std::string> Complaints;
    Engine::LogSink Before = Engine::SetLogSink([this](Engine::LogKind kind, std::string_view message) {
        if (kind != Engine::LogKind::Normal) Complaints.emplace_back(message);
    });
    Ordova::GameApplication Game{
        Ordova::GameOptions::Read({"--size", "1280x720", "--screenshot", "never", "--seed",
                                   std::to_string(GTEST_FLAG_GET(random_seed))})};
    MatchPerson Ann{Game};

    ~WholeGame() override {
        EXPECT_THAT(Complaints, testing::IsEmpty());
        Engine::SetLogSink(Before);
    }
    bool IsAtStart() {
        return Ann.Scene() == "Lobby" && Ann.CanPress(*Ann.The<Ordova::MainPanel>().View.Practice);
    }
    // From the home screen to the first turn.
    void Enter(Card discipline, Way way) {
        ASSERT_TRUE(Ann.WaitFor([&] { return IsAtStart(); }));
        Ann.Tap(*Ann.The<Ordova::MainPanel>().View.Practice);
        Ann.Press<Ordova::PracticePanel>(way);
        Ann.Press<Ordova::PlayPanel>(discipline);
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.Scene() == "Match" && Ann.IsAsked(); }));
    }
};
