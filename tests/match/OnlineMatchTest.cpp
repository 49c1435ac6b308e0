#include "OnlinePair.h"
#include "table/V2MouseOrbiter.h"
#include <cstdlib>

using namespace Ordova;

namespace {
const int Rounds = std::getenv("BRIEF_TESTS") ? 2 : 10;

struct OnlineMatch : testing::TestWithParam<GameType> {
    OnlinePair Pair{GetParam()};
    std::array<V2VantikGameManager *, 2> &Matches = Pair.Matches;
    std::array<WildPlayer, 2> Players{WildPlayer(Pair.Worlds[0], *Matches[0]),
                                      WildPlayer(Pair.Worlds[1], *Matches[1])};

    int Shots() const { return Players[0].Shots + Players[1].Shots; }
    int Turn() const { return Matches[0]->GameStateManager->TurnNumber; }
    bool IsAtTable(int seat) const {
        const V2VantikGameManager &match = *Matches[seat];
        return (match.IsAvailableToPlay() && match.Cue->IsCueEnabled()) || match.IsRepositionActive();
    }

    void Play() { // one frame; whoever may shoot or place does
        for (WildPlayer &player : Players) player.Play();
        Pair.Deliver();
    }
    void Wait(double seconds) {
        for (double t = 0; t < seconds; t += 1 / 60.) {
            for (MatchWorld &world : Pair.Worlds) world.Frame(1 / 60.);
            Pair.Deliver();
        }
    }
    template <class Condition>
    bool PlayUntil(Condition done) {
        for (int frames = 0; frames < 60 * 60 && !HasFailure(); ++frames) {
            if (done() || Matches[0]->IsGameOver) return true;
            Play();
        }
        return false;
    }
    bool PlayAShot() {
        return PlayUntil([this, before = Shots()] { return Shots() > before; });
    }

    void ExpectAgreement() {
        const auto &[ann, bob] = Matches;
        EXPECT_EQ(ann->GameStateManager->TurnNumber, bob->GameStateManager->TurnNumber);
        EXPECT_EQ(ann->GameStateManager->CurrentState(), bob->GameStateManager->CurrentState());
        const V2PlayerManager &hers = *ann->GamePlayerManager, &his = *bob->GamePlayerManager;
        EXPECT_EQ(hers.CurrentPlayer()->PlayerId(), his.CurrentPlayer()->PlayerId());
        EXPECT_EQ(hers.CurrentPlayer()->Points, his.CurrentPlayer()->Points);
        EXPECT_EQ(hers.OpponentPlayer()->Points, his.OpponentPlayer()->Points);
        EXPECT_EQ(hers.CurrentPlayer()->PocketedBallType, his.CurrentPlayer()->PocketedBallType);
    }
};
} // namespace

TEST_P(OnlineMatch, TheDevicesAgreeAfterEachShot) {
    while (Shots() < 6 * Rounds && !Matches[0]->IsGameOver)
        ASSERT_TRUE(PlayAShot()) << "after shot " << Shots();
    EXPECT_TRUE(Matches[0]->IsGameOver || (Players[0].Shots && Players[1].Shots));
    ExpectAgreement();
}

TEST_P(OnlineMatch, TheWaitingPlayerSeesTheAim) {
    ASSERT_TRUE(PlayAShot());
    ASSERT_TRUE(
        PlayUntil([&] { return Matches[0]->Cue->IsCueEnabled() || Matches[1]->Cue->IsCueEnabled(); }));
    const int playing = Matches[0]->Cue->IsCueEnabled() ? 0 : 1;
    V2Cue &cue = *Matches[playing]->Cue;
    cue.CueOrbiter->SyncOrbitX(cue.CueOrbiter->GetSyncOrbitX() + 100);
    Wait(4);
    const V2Cue &seen = *Matches[1 - playing]->Cue;
    EXPECT_GT(std::abs(dot(seen.transform().Rotation(), cue.transform().Rotation())), 0.999);
    EXPECT_LT(Engine::Length(seen.transform().Position() - cue.transform().Position()), 0.1);
}

TEST_P(OnlineMatch, TurnsWithoutAShotEndOnBothDevices) {
    Wait(100);
    EXPECT_GE(Turn(), 4);
    ExpectAgreement();
    if (!IsSnooker(GetParam())) return;
    ASSERT_TRUE(PlayAShot());
    ASSERT_TRUE(
        PlayUntil([&] { return Matches[0]->Cue->IsCueEnabled() || Matches[1]->Cue->IsCueEnabled(); }));
    const int turn = Turn();
    Matches[IsAtTable(0) ? 0 : 1]->SendSkipTurn();
    Wait(1);
    EXPECT_EQ(Turn(), turn + 1);
    ExpectAgreement();
}

TEST_P(OnlineMatch, WhoeverWasAwayPlaysOn) {
    enum { WhileTheOtherShot, WhileTheOtherAimed, WhileAiming, WhileTheBallsRolled, Cases };
    for (int times = 0; times < Rounds * Cases && !Matches[0]->IsGameOver; ++times) {
        SCOPED_TRACE("the " + std::to_string(times + 1) + ". time");
        ASSERT_TRUE(PlayUntil([&] { return IsAtTable(0) || IsAtTable(1); }));
        const int missed = times % Cases, playing = IsAtTable(0) ? 0 : 1;
        if (missed == WhileTheBallsRolled) {
            ASSERT_TRUE(PlayAShot());
            Wait(0.2);
        }
        Pair.Lose(missed == WhileAiming ? playing : 1 - playing);
        if (missed == WhileTheOtherShot) {
            const V2VantikGameManager &match = *Matches[playing];
            ASSERT_TRUE(PlayUntil([&] { return match.GameStateManager->SyncSent && !match.SyncApproved; }));
            const int turn = match.GameStateManager->TurnNumber;
            Wait(1);
            EXPECT_EQ(match.GameStateManager->TurnNumber, turn); // it waits for the server
        }
        Pair.Reconnect();
        for (int seconds = 0; seconds < 60 && !Pair.IsWhole(); ++seconds) Wait(1);
        Wait(1);
        ExpectAgreement();
        ASSERT_TRUE(PlayAShot());
    }
}

INSTANTIATE_TEST_SUITE_P(Games, OnlineMatch,
                         testing::Values(GameType::EightBall, GameType::NineBall, GameType::Snooker,
                                         GameType::SixRedSnooker, GameType::Carom, GameType::ThreeCushion));

TEST(OnlineTable, TheServersWordHolds) {
    OnlinePair pair(GameType::EightBall);
    V2VantikGameManager &match = *pair.Matches[0];
    ASSERT_TRUE(pair.Worlds[0].RunUntil([&] { return match.AreBallsResting; }, 5));
    std::vector<std::string> pocketed;
    match.BallPocketed.Add([&](Engine::SceneObject &ball) { pocketed.push_back(ball.Name); });
    OrdovaNetwork::SyncTurnData table = match.GetSyncTurnData();
    const Engine::Vector3 elsewhere{-10, 0.5, 5};
    for (auto &ball : table.BallArray) {
        if (ball.ID == 3) ball.State = BallState::Pocketed;
        if (ball.ID == 5) ball.Position = elsewhere;
    }
    match.SyncApproved = false;
    match.ApplySyncTurn(table, true);
    pair.Worlds[0].Run(1);
    EXPECT_EQ(pocketed, std::vector<std::string>{"Ball_3"});
    EXPECT_TRUE(match.SyncApproved);
    EXPECT_TRUE(match.AreBallsResting);
    for (const auto &ball : match.GetSyncTurnData().BallArray) {
        if (ball.ID == 3) EXPECT_EQ(ball.State, BallState::Pocketed);
        if (ball.ID == 5) EXPECT_LT(Engine::Length(ball.Position - elsewhere), 0.02);
    }
}
