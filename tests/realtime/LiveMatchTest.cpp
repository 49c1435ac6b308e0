#include "realtime/LivePair.h"
#include "foundation/Localization.h"
#include "match_ui/IngameMessageBox.h"
#include "support/ShotChooser.h"
#include "support/WildPlayer.h"

using namespace Ordova;
using OrdovaNetwork::SyncMismatchType;

namespace {
// Means to win, but sometimes shoots anywhere.
struct Player : WildPlayer {
    using WildPlayer::WildPlayer;
    double Carelessness = 0.2;

    OrdovaNetwork::HitBallData ChooseShot() override {
        if (Random::Range(0., 1.) < Carelessness) return WildPlayer::ChooseShot();
        const ShotChooser::Shot shot = ShotChooser(mMatch).Choose();
        const V2Cue &cue = *mMatch.Cue;
        return {shot.Direction, {0, 0, 0}, cue.AnimCurve(shot.Pull) * cue.MaxPower};
    }
};

struct LiveTable {
    LivePair Pair;
    int Shots = 0;
    double Carelessness = 1;

    explicit LiveTable(GameType game) : Pair(game) {
        EXPECT_TRUE(Pair.WaitFor([&] { return HasBegun(); }));
    }
    V2VantikGameManager &Ann() { return Pair.Match(0); }
    V2VantikGameManager &Bob() { return Pair.Match(1); }
    bool HasBegun() { return Ann().IsGameStarted && Bob().IsGameStarted; }
    bool IsOver() { return Ann().IsGameOver && Bob().IsGameOver; }

    void Play() { // one frame; whoever may shoot or place does
        for (int device : {0, 1}) {
            Pair.Use(device);
            Player player(Pair.Worlds[size_t(device)], Pair.Match(device));
            player.Carelessness = Carelessness;
            player.Play();
            Shots += player.Shots;
        }
        Pair.Deliver();
    }
    template <class Condition>
    bool PlayUntil(Condition done, double seconds = 120) {
        for (double t = 0; t < seconds && !testing::Test::HasFailure(); t += 1 / 60.) {
            if (done() || IsOver()) return true;
            Play();
        }
        return false;
    }
    bool PlayAShot() {
        return PlayUntil([this, before = Shots] { return Shots > before; });
    }
    // The box that asks, if there is one; presses its last button.
    std::string Question(int device) {
        const IngameMessageBox &box = *Pair.Match(device).IngameUIManager->MessageBox;
        return box.IsVisible ? box.View.Title->Shown() : "";
    }
    void Agree(int device) { // presses the button that is suggested
        Pair.Use(device);
        const Views::MessageBox &box = Pair.Match(device).IngameUIManager->MessageBox->View;
        (box.Second->Object().ActiveSelf() ? box.Second : box.First)->Clicked();
    }
    bool IsSettled() {
        return Ann().SyncApproved && Bob().SyncApproved && Ann().AreBallsResting && Bob().AreBallsResting;
    }

    void ExpectAgreement() {
        EXPECT_EQ(Ann().GameStateManager->TurnNumber, Bob().GameStateManager->TurnNumber);
        EXPECT_EQ(Ann().GameStateManager->CurrentState(), Bob().GameStateManager->CurrentState());
        EXPECT_EQ(Ann().GetSyncTurnData().IsEqualTo(Bob().GetSyncTurnData()), SyncMismatchType::OK);
        const V2PlayerManager &hers = *Ann().GamePlayerManager, &his = *Bob().GamePlayerManager;
        EXPECT_EQ(hers.CurrentPlayer()->Points, his.CurrentPlayer()->Points);
        EXPECT_EQ(hers.OpponentPlayer()->Points, his.OpponentPlayer()->Points);
    }
};

struct LiveMatch : testing::TestWithParam<GameType>, LiveTable {
    LiveMatch() : LiveTable(GetParam()) {}
};
} // namespace

TEST_P(LiveMatch, IsPlayedToOneResultAndAgain) {
    Carelessness = 0.2;
    for (V2VantikGameManager *match : {&Ann(), &Bob()}) match->GamePlayerManager->SetMatchScore(3);
    const bool annBroke = Ann().GamePlayerManager->IsItMyTurn();
    while (!IsOver()) {
        ASSERT_TRUE(PlayAShot()) << "after shot " << Shots;
        ASSERT_TRUE(PlayUntil([&] { return IsSettled(); })) << "after shot " << Shots;
        if (!IsOver()) ExpectAgreement();
        ASSERT_FALSE(HasFailure()) << "after shot " << Shots;
        if (Shots > 100) Carelessness = 0;
    }
    ASSERT_EQ(Pair.House.Booked.size(), 1u);
    EXPECT_TRUE(Pair.House.Booked[0].PlayedToTheEnd);
    EXPECT_EQ(Pair.House.Booked[0].Result, Ann().GamePlayerManager->GameResult());
    EXPECT_EQ(Ann().GamePlayerManager->GameResult(), Bob().GamePlayerManager->GameResult());

    for (V2VantikGameManager *match : {&Ann(), &Bob()}) match->Line().SendRematchRequest();
    ASSERT_TRUE(Pair.WaitFor([&] { return !IsOver() && HasBegun(); }));
    EXPECT_EQ(Ann().GamePlayerManager->IsItMyTurn(), !annBroke);
    ASSERT_TRUE(PlayAShot());
    EXPECT_EQ(Pair.House.Booked.size(), 1u);
}

TEST_P(LiveMatch, GoesOnAfterTheLineWasLost) {
    const std::string reconnect = Localization::Localize("ID_ConnectionProblem");
    for (int times = 0; times < 6; ++times) { // three for each
        SCOPED_TRACE("the " + std::to_string(times + 1) + ". time");
        const double moment = Engine::Random::Range(0., 12.); // seconds: aiming, rolling, placing, waiting
        PlayUntil([&, frames = 0]() mutable { return ++frames > moment * 60; });
        if (IsOver()) return;
        const int lost = times % 2;
        Engine::Random::Range(0, 2) ? Pair.Net.Lose(lost) : Pair.Net.Cut(lost);
        ASSERT_TRUE(PlayUntil([&] { return Question(lost) == reconnect; }, 15));
        EXPECT_TRUE(PlayUntil([&] { return Question(1 - lost) == reconnect; }, 15));
        if (IsOver()) return;
        Pair.Wait(Engine::Random::Range(0., 30.));
        Agree(lost);
        ASSERT_TRUE(PlayUntil([&] { return Question(0).empty() && Question(1).empty(); }, 15));
        ASSERT_TRUE(PlayAShot());
        ASSERT_TRUE(PlayUntil([&] { return IsSettled(); })) << "after shot " << Shots;
        if (!IsOver()) ExpectAgreement();
        ASSERT_FALSE(HasFailure());
    }
}

TEST_P(LiveMatch, IsLostByWhoeverLetsThreeTurnsPass) {
    while (!IsOver()) {
        const int turn = Ann().GameStateManager->TurnNumber;
        ASSERT_LT(turn, 8);
        ASSERT_TRUE(Pair.WaitFor([&] { return IsOver() || Ann().GameStateManager->TurnNumber > turn; }));
        Pair.Wait(1);
        if (!IsOver()) ExpectAgreement();
    }
    ASSERT_EQ(Pair.House.Booked.size(), 1u);
    const bool annLost = Ann().TimeExpiredCount == 3;
    EXPECT_EQ(Pair.House.Booked[0].Result, annLost ? GameResultType::Player2Win : GameResultType::Player1Win);
}

// The server plays the shot itself, and the device that saw something else takes over the other one's table.
TEST_P(LiveMatch, DisagreementsAreSettled) {
    for (int times = 0; times < 4; ++times) {
        ASSERT_TRUE(PlayUntil([&] { return Ann().Cue->IsCueEnabled() || Bob().Cue->IsCueEnabled(); }));
        if (IsOver()) return;
        const auto ball = Pair.Match(times % 2).BallsOnTable().front();
        const Engine::Vector3 place = ball->Transform.Position();
        ball->Transform.SetPosition(place + Engine::Vector3(place.x > 0 ? -2 : 2, 0, 0));
        ASSERT_TRUE(PlayAShot());
        ASSERT_TRUE(PlayUntil([&] { return IsSettled(); }));
        if (IsOver()) return;
        ExpectAgreement();
        ASSERT_FALSE(HasFailure()) << times;
    }
}

INSTANTIATE_TEST_SUITE_P(Games, LiveMatch,
                         testing::Values(GameType::EightBall, GameType::NineBall, GameType::Snooker,
                                         GameType::SixRedSnooker, GameType::Carom, GameType::ThreeCushion));

TEST(LiveSession, PlayersTalk) {
    LiveTable table(GameType::Snooker);
    const auto says = [&](int device) { // over the other player's name, as this one sees it
        std::vector<Engine::Text *> texts;
        table.Pair.Match(device).IngameUIManager->gameObject().FindAll(texts);
        for (const Engine::Text *text : texts)
            if (text->Object().Name == "Rival" && text->Object().Active()) return text->Shown();
        return std::string();
    };
    table.Ann().SendChatMessage("ID_NiceShot", true);
    table.Pair.Wait(0.2);
    EXPECT_EQ(says(1), Localization::Localize("ID_NiceShot"));
    table.Pair.Wait(3);
    EXPECT_EQ(says(1), "");
    table.Ann().SendChatMessage("ID_YouLost", true); // no phrase
    table.Pair.Wait(0.2);
    EXPECT_EQ(says(1), "");
}

// ---- When somebody is missing ----

TEST(LiveSession, EndsForWhoeverLeavesOrStaysAway) {
    const std::string connectionLost = Localization::Localize("ID_ConnectionProblem");
    for (const bool leaves : {true, false}) {
        LiveTable table(GameType::NineBall);
        ASSERT_TRUE(table.PlayAShot());
        leaves ? table.Pair.EnterLobby(0) : table.Pair.Net.Lose(0);
        ASSERT_TRUE(table.Pair.WaitFor([&] { return table.Bob().IsGameOver; }, leaves ? 1 : 75));
        ASSERT_EQ(table.Pair.House.Booked.size(), 1u);
        EXPECT_EQ(table.Pair.House.Booked[0].Result, GameResultType::Player2Win);
        EXPECT_FALSE(table.Pair.House.Booked[0].PlayedToTheEnd);
        if (leaves) continue;
        EXPECT_EQ(table.Question(0), connectionLost);
        table.Agree(0); // too late
        EXPECT_TRUE(table.Pair.WaitFor([&] { return table.Question(0) != connectionLost; }));
    }
}

TEST(LiveSession, AResultIsKeptUntilItCanBeBooked) {
    LiveTable table(GameType::NineBall);
    table.Pair.House.IsDiskFull = true;
    table.Pair.EnterLobby(0);
    table.Pair.Wait(1);
    EXPECT_FALSE(table.Bob().IsGameOver);
    table.Pair.House.IsDiskFull = false;
    EXPECT_TRUE(table.Pair.WaitFor([&] { return table.Bob().IsGameOver; }, 1));
    ASSERT_EQ(table.Pair.House.Booked.size(), 1u);
    EXPECT_EQ(table.Pair.House.Booked[0].Result, GameResultType::Player2Win);
}

TEST(LiveSession, IsForgottenWhenNobodyIsLeft) {
    LiveTable table(GameType::Carom);
    for (int device : {0, 1}) table.Pair.Net.Lose(device);
    table.Pair.Wait(75);
    EXPECT_EQ(table.Pair.Net.Server->Matches(), 0u);
    EXPECT_EQ(table.Pair.House.Booked.size(), 1u);
}

TEST(LiveSession, NobodyWaitsForEverForAnOpponent) {
    LivePair pair(GameType::Snooker, 1);
    const IngameMessageBox &box = *pair.Match(0).IngameUIManager->MessageBox;
    ASSERT_TRUE(pair.WaitFor([&] { return box.IsVisible; }, 65));
    EXPECT_EQ(box.View.Title->Shown(), Localization::Localize("ID_SessionTimeout"));
    EXPECT_EQ(pair.Net.Server->Matches(), 0u);
    EXPECT_TRUE(pair.House.Booked.empty());
}

TEST(LiveSession, EndsWithItsServer) {
    LiveTable table(GameType::EightBall);
    ASSERT_TRUE(table.PlayAShot());
    table.Pair.Net.Restart();
    table.Pair.Frame();
    for (int device : {0, 1}) table.Agree(device);
    table.Pair.Wait(2);
    for (int device : {0, 1}) EXPECT_EQ(table.Question(device), Localization::Localize("ID_SessionOver"));
}

TEST(LiveSession, TellsWhoCantComeIn) {
    enum { NoServer, WrongLogin, AnothersMatch, Cases };
    for (int why = 0; why < Cases; ++why) {
        LivePair pair(GameType::EightBall, 0);
        pair.Net.IsDown = why == NoServer;
        if (why == AnothersMatch) pair.House.Pairing.Player1 = "Carl";
        pair.Enter(0);
        if (why == WrongLogin) pair.Worlds[0].Connection->PlayerData->LoginData->Token = "Carl";
        pair.Wait(3);
        EXPECT_TRUE(pair.Match(0).IngameUIManager->MessageBox->IsVisible) << why;
        EXPECT_FALSE(pair.Match(0).IsGameStarted);
    }
}

// ---- When a device is slow, or lies ----

TEST(LiveSession, ADeviceThatStoodStillCatchesUp) {
    for (const double seconds : {9., 26., 40.}) {
        LiveTable table(GameType::EightBall);
        ASSERT_TRUE(table.PlayAShot());
        ASSERT_TRUE(table.PlayUntil([&] { return table.IsSettled(); }));
        for (double t = 0; t < seconds; t += 1 / 60.) { // its line lives
            table.Pair.FrameOf(1);
            table.Pair.Net.Say(0, MakeMessage(OrdovaNetwork::V2ServerRpcCode::PingServer));
            table.Pair.Deliver();
        }
        for (int shots = 0; shots < 3; ++shots) {
            ASSERT_TRUE(table.PlayAShot());
            ASSERT_TRUE(table.PlayUntil([&] { return table.IsSettled(); }));
        }
        if (!table.IsOver()) table.ExpectAgreement();
    }
}

TEST(LiveSession, NonsenseReachesNobody) {
    using OrdovaNetwork::V2ServerRpcCode;
    const Engine::PeerMessage nonsense[] = {
        {200, {}},
        {uint8_t(V2ServerRpcCode::GetHitBallServer), {}},
        {uint8_t(V2ServerRpcCode::GetHitBallServer), {{0, std::string("hard")}}},
        MakeMessage(V2ServerRpcCode::GetHitBallServer, OrdovaNetwork::HitBallData{{1, 0, 0}, {}, 1e6}),
        MakeMessage(V2ServerRpcCode::GetHitBallServer, OrdovaNetwork::HitBallData{{9, 0, 0}, {}, 50}),
        MakeMessage(V2ServerRpcCode::GetEndRepositionServer, Engine::Vector3(500, 0, 0)),
        MakeMessage(V2ServerRpcCode::GetHitBallServer,
                    OrdovaNetwork::HitBallData{{1, 0, 0}, {}, 50})}; // not his turn
    for (const Engine::PeerMessage &message : nonsense) {
        LiveTable table(GameType::Carom);
        table.Pair.Wait(1);
        const int waiting = table.Ann().GamePlayerManager->IsItMyTurn() ? 1 : 0;
        table.Pair.Net.Say(waiting, message);
        table.Pair.Wait(1);
        EXPECT_TRUE(table.Pair.Match(1 - waiting).AreBallsResting);
        EXPECT_EQ(table.Question(waiting), Localization::Localize("ID_ConnectionProblem"));
    }
}
