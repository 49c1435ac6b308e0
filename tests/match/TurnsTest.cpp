#include "backend/WebApiConnection.h"
#include "engine/audio/AudioSource.h"
#include "match/StagedMatch.h"
#include "match/V2PlayerInfo.h"
#include <gmock/gmock.h>

using namespace Ordova;
using OrdovaService::ItemClassType;

namespace {
struct LoggingState : V2IState {
    LoggingState(int id, std::string &log) : Id(id), Log(log) {}
    int ID() const override { return Id; }
    void Enter() override { Say("+"); }
    void Update() override { Say("."); }
    void Exit() override { Say("-"); }
    void Proceed() override {}
    void NotifyTurnTimerRunout(int) override {}
    void NotifyTurnSkipped(int) override {}
    void NotifyTurnChanged(bool, bool) override {}
    void Say(const char *what) { Log += what + std::to_string(Id) + " "; }
    const int Id;
    std::string &Log;
};
} // namespace

TEST(V2StateManager, RunsOneStateAndTheGlobalOnes) {
    std::string log;
    V2StateManager states;
    for (int id : {0, 1}) states.AddState(std::make_unique<LoggingState>(id, log));
    states.AddGlobalState(std::make_unique<LoggingState>(9, log));
    EXPECT_THROW(states.AddState(std::make_unique<LoggingState>(1, log)), std::invalid_argument);
    states.StartState(0);
    states.StartGlobalStates();
    states.ChangeState(1);
    states.ChangeState(9); // no ordinary state
    states.Update();
    states.ChangeState(1);
    EXPECT_EQ(log, "+0 +9 -0 +1 .1 .9 -1 +1 ");
    EXPECT_EQ(states.PreviousState(), 1);
}

TEST(V2VantikPlayer, WhatTheEquipmentIsWorth) {
    const auto item = [](ItemClassType kind, int amount, bool equipped) {
        OrdovaService::UserItemData owned;
        owned.ItemData.ItemClass = kind;
        owned.ItemData.ItemType.ShopItemType = OrdovaService::ShopItemType::Charged;
        owned.ItemData.Power = owned.ItemData.Spin = owned.ItemData.Helper = owned.ItemData.Time = 35;
        owned.Amount = amount;
        owned.Equipped = equipped;
        return owned;
    };
    using Kind = V2VantikPlayer::PlayerControllerType;
    const struct {
        Kind Control;
        bool Offline;
        std::vector<OrdovaService::UserItemData> Items;
        int Power, Helper, Time;
    } players[] = {
        {Kind::Player,
         false,
         {item(ItemClassType::CueStick, 1, true), item(ItemClassType::Glove, 1, true)},
         7,
         7,
         7},
        {Kind::Player,
         false,
         {item(ItemClassType::CueStick, 0, true), item(ItemClassType::Glove, 0, true)},
         2,
         2,
         0},
        {Kind::Player,
         false,
         {item(ItemClassType::CueStick, 1, false), item(ItemClassType::Booster, 1, true)},
         0,
         0,
         0},
        {Kind::Player, true, {item(ItemClassType::CueStick, 1, true)}, 5, 5, 3},
        {Kind::AI, true, {item(ItemClassType::CueStick, 1, true)}, 5, 4, 3},
    };
    for (const auto &row : players) {
        WebApiConnection::IsOfflineModeEnabled = row.Offline;
        auto user = std::make_shared<OrdovaService::UserData>();
        user->UserItems = row.Items;
        const V2VantikPlayer player(user, OrdovaNetwork::ClientType::Player1, row.Control);
        EXPECT_EQ(player.PlayerItemStatData.Power, row.Power);
        EXPECT_EQ(player.PlayerItemStatData.Helper, row.Helper);
        EXPECT_EQ(player.PlayerItemStatData.Time, row.Time);
    }
    WebApiConnection::IsOfflineModeEnabled = true;
}

TEST(V2TurnTimer, WarnsAndRunsOutOnce) {
    V2TurnTimer timer;
    std::string log;
    timer.OnTimerAboutToExpire.Add([&] { log += "hurry "; });
    timer.OnTimerExpired.Add([&] { log += "over "; });
    timer.OnTick.Add([&](int left) { log += std::to_string(left) + " "; });
    timer.InitTimer(25);
    timer.StartTimer(10);
    timer.Update(29);
    EXPECT_EQ(log, ""); // the warning comes 5 seconds before the end, not 7
    timer.PauseTimer();
    timer.Update(100);
    timer.ResumeTimer();
    EXPECT_DOUBLE_EQ(timer.TimeLeft(), 6);
    for (int i = 0; i < 8; ++i) timer.Update(1.5);
    EXPECT_EQ(log, "hurry 3 1 0 over ");

    log.clear();
    timer.StartTimer();
    timer.Update(1000); // the device slept
    timer.Update(1);
    EXPECT_EQ(log, "over ");
}

TEST(V2PlayerInfo, TheClockOfAPlayer) {
    struct Panic : StagedScreen {
        std::string Log;
        void SetPanic(bool left, bool panic) override {
            Log += left ? (panic ? "L+" : "L-") : (panic ? "R+" : "R-");
        }
    } screen;
    StagedMatch match(GameType::EightBall);
    match.Screen = &screen;
    match.Start();
    Engine::SceneObject &object = match.World.Root().Child("Card");
    object.Add<Engine::AudioSource>();
    auto &card = object.Add<V2PlayerInfo>();
    card.Initialize(match);
    EXPECT_EQ(card.MaxTime(), 45); // a beginner

    match.Ann().VantikUserData->XP = 1000000;
    card.Init();
    card.StartTimer();
    match.World.Run(44, 0.5);
    EXPECT_EQ(screen.Log, "L+");
    EXPECT_EQ(match.AtTable(), "Ann");
    match.World.Run(2, 0.5);
    EXPECT_EQ(screen.Log, "L+L-");
    EXPECT_EQ(match.AtTable(), "Bob");
}
