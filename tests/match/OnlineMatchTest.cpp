#include "realtime/V2MultiSessionClient.h"
#include "support/MatchWorld.h"
#include "table/V2Ball.h"

using namespace Ordova;
using namespace OrdovaNetwork;

namespace {
// A game server whose answers the test gives.
struct ServerStandIn : V2MultiSessionClient {
    std::vector<HitBallData> Shots;
    std::vector<EightBallRuleData> Tables; // after each shot
    int Approvals = 0;

    bool ConnectGameServer() override { return true; }
    void SendHitBall(const HitBallData &shot) override { Shots.push_back(shot); }
    void SendEightBallSyncTurn(const EightBallRuleData &record) override { Tables.push_back(record); }
    void SendConfirmSyncApprove() override { ++Approvals; }
};

// This device is the second player; the first one, who never played before, breaks.
struct OnlineMatch : MatchWorld {
    V2VantikGameManager *Match = nullptr;
    ServerStandIn *Server = nullptr;

    OnlineMatch() {
        auto record = std::make_shared<OrdovaService::MatchData>();
        record->User = Connection->PlayerData->UserData;
        record->Opponent = std::make_shared<OrdovaService::UserData>();
        record->User->UserId = "me";
        record->Opponent->UserId = "other";
        Connection->PlayerData->MatchData = record;
        Scenes.Load(MatchSceneName);
        RunFrames(1);
        Match = FindComponent<V2VantikGameManager>();
        Server = &Match->Object().Add<ServerStandIn>();
        Server->GameManager = Match;
        Match->ClientConnection = Server;
        Run(0.5);
        EXPECT_FALSE(Match->IsGameStarted); // it waits for the server
        StartSettingsData settings;
        settings.PlayerClientType = ClientType::Player2;
        Match->StartGame(settings);
        Run(0.5);
        Match->ApproveSync(); // both have racked
        Run(0.5);
        Server->Tables.clear();
    }
};
} // namespace

TEST(OnlineMatch, TheTurnWaitsForTheServer) {
    OnlineMatch online;
    V2VantikGameManager &match = *online.Match;
    EXPECT_FALSE(match.IsAvailableToPlay());
    online.Server->ExecuteHitBall({{1, 0, 0.001}, {0, 0, 0}, 160});
    EXPECT_TRUE(online.Server->Shots.empty()); // it was the other one's
    ASSERT_TRUE(online.RunUntil([&] { return !online.Server->Tables.empty(); }, 60));
    EXPECT_EQ(online.Server->Tables[0].SyncTurnData.CurrentPlayerID, "other");
    EXPECT_EQ(online.Server->Tables[0].SyncTurnData.BallArray.size(), 16u);

    const int turn = match.GameStateManager->TurnNumber;
    online.Run(3);
    EXPECT_EQ(match.GameStateManager->TurnNumber, turn);
    match.ApproveSync();
    online.Run(0.1);
    EXPECT_EQ(match.GameStateManager->TurnNumber, turn + 1);
}

TEST(OnlineMatch, AdoptsTheServersTable) {
    OnlineMatch online;
    V2VantikGameManager &match = *online.Match;
    std::vector<std::string> pocketed;
    match.BallPocketed.Add([&](Engine::SceneObject &ball) { pocketed.push_back(ball.Name); });
    SyncTurnData table = match.GetSyncTurnData();
    const Engine::Vector3 elsewhere{-10, 0.5, 5};
    for (TransformData &ball : table.BallArray) {
        if (ball.ID == 3) ball.State = BallState::Pocketed;
        if (ball.ID == 5) ball.Position = elsewhere;
    }
    const int approvals = online.Server->Approvals;
    match.ApplySyncTurn(table, true);
    online.Run(1);
    EXPECT_EQ(pocketed, std::vector<std::string>{"Ball_3"});
    EXPECT_EQ(online.Server->Approvals, approvals + 1);
    EXPECT_TRUE(match.AreBallsResting);
    for (const TransformData &ball : match.GetSyncTurnData().BallArray) {
        if (ball.ID == 3) EXPECT_EQ(ball.State, BallState::Pocketed);
        if (ball.ID == 5) EXPECT_LT(Engine::Length(ball.Position - elsewhere), 0.02);
    }
}
