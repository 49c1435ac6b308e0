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

struct LiveMatch : testing::TestWithParam<GameType> {
    LivePair Pair{GetParam()};
    int Shots = 0;
    double Carelessness = 1;

    V2VantikGameManager &Ann() { return Pair.Match(0); }
    V2VantikGameManager &Bob() { return Pair.Match(1); }
    bool HasBegun() { return Ann().IsGameStarted && Bob().IsGameStarted; }
    bool IsOver() { return Ann().IsGameOver && Bob().IsGameOver; }
    void SetUp() override {
        ASSERT_TRUE(Pair.WaitFor([&] { return HasBegun(); }));
    }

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
        for (double t = 0; t < seconds && !HasFailure(); t += 1 / 60.) {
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

INSTANTIATE_TEST_SUITE_P(Games, LiveMatch,
                         testing::Values(GameType::EightBall, GameType::NineBall, GameType::Snooker,
                                         GameType::SixRedSnooker, GameType::Carom, GameType::ThreeCushion));
