#pragma once
#include "engine/core/Log.h"
#include "lobby/StartPanel.h"
#include "startup/MatchPerson.h"
#include <gmock/gmock.h>

// The whole game without a window, from its start screen on, and a person before it. Warnings and errors in the
// log fail the test. --gtest_random_seed=N plays another game.
struct WholeGame : testing::Test {
    using Card = Engine::Ref<Engine::Toggle> Views::Start::*;
    struct Discipline {
        const char *Name;
        Card ItsCard;
    };
    static constexpr Discipline Disciplines[] = {
        {"EightBall", &Views::Start::EightBall}, {"NineBall", &Views::Start::NineBall},
        {"Snooker", &Views::Start::Snooker},     {"SixRed", &Views::Start::SixRed},
        {"Carom", &Views::Start::Carom},         {"ThreeCushion", &Views::Start::ThreeCushion}};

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
        return Ann.Scene() == "Lobby" && Ann.CanPress(*Ann.The<Ordova::StartPanel>().View.Play);
    }
    // From the start screen to the first turn.
    void Enter(Card discipline, Card kind) {
        ASSERT_TRUE(Ann.WaitFor([&] { return IsAtStart(); }));
        const Views::Start &view = Ann.The<Ordova::StartPanel>().View;
        for (const Engine::Widget *button : {&*(view.*discipline), &*(view.*kind)}) Ann.Tap(*button);
        Ann.Tap(*view.Play);
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.Scene() == "Match" && Ann.IsAsked(); }));
    }
};
