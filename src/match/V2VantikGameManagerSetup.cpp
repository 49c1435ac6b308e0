#include "backend/WebApiConnection.h"
#include "engine/render/Camera.h"
#include "match/MatchAgent.h"
#include "match/Placing.h"
#include "match/SnookerFreeBall.h"
#include "match/V2EightballReposition.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2PracticeMode.h"
#include "match/V2SnookerReposition.h"
#include "match/V2VantikGameManager.h"
#include "match/states/AddMatchStates.h"
#include "protocol/live/GameConstants.h"
#include "table/CaromBallTrace.h"
#include "table/TargetBallFocusCam.h"
#include "table/V2Ball.h"
#include "table/V2BallIndicatorController.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include "table/V2Instantiator.h"
#include "table/V2TableCamController.h"

// What a match is put together from when it starts: players, table, judge and states.
namespace Ordova {
inline namespace UI {
using namespace OrdovaNetwork;

bool V2VantikGameManager::SeatPlayers(const StartSettingsData &settings) {
    const ClientType seat = settings.PlayerClientType;
    if (seat == ClientType::Undefined || settings.TurnIndex > 1) return false;
    if (IsSinglePlayer() && seat != ClientType::Player1) return false;
    using Kind = V2VantikPlayer::PlayerControllerType;
    const OrdovaService::MatchData &match = ClientConnection->MatchData();

    const bool isFirst = seat == ClientType::Player1;
    auto own = std::make_unique<V2VantikPlayer>(match.User, seat, Kind::Player);
    std::unique_ptr<V2VantikPlayer> other;
    if (!IsSinglePlayer()) {
        const Kind kind = !IsVersusAI                      ? Kind::Player
                          : match.IsAIOpponentFromDatabase ? Kind::AIFromDatabase
                                                           : Kind::AI;
        other = std::make_unique<V2VantikPlayer>(match.Opponent,
                                                 isFirst ? ClientType::Player2 : ClientType::Player1, kind);
    }
    auto &first = isFirst ? own : other, &second = isFirst ? other : own;
    GamePlayerManager = std::make_unique<V2PlayerManager>(std::move(first), std::move(second), seat,
                                                          settings.TurnIndex, !IsSinglePlayer(), IsHotseat);
    GamePlayerManager->OnTurnChanged.Add(this, &V2VantikGameManager::OnTurnChanged);
    return true;
}

void V2VantikGameManager::OnTurnChanged(bool isMyTurn, bool isHotseat) {
    GameStateManager->NotifyTurnChanged(isMyTurn, isHotseat);
}

void V2VantikGameManager::WireTable() {
    mBallArray.clear();
    for (const Ball &ball : Balls) {
        mBallArray.push_back(ball->Find<V2Ball>());
        if (ball->Name == "BallWhite") WhiteBall = ball->Find<V2CueBall>();
        if (ball->Name == "BallYellow") YellowBall = ball->Find<V2CueBall>();
    }
    if (!PocketlessGameType()) YellowBall = nullptr;
    GameCameraManager->FocusCamera->Object().Find<TargetBallFocusCam>()->Initialize();

    const Engine::SceneObject &table = *TableInstantiator->SelectedTable;
    TableCamera = table.Find<V2TableCamController>();
    BallTrace = table.Find<CaromBallTrace>();
    BallIndicatorController = table.FindBelow<V2BallIndicatorController>();
    AddPlacing(*this);

    Cue->Init();
    DealCueBalls();
}

void V2VantikGameManager::DealCueBalls() {
    V2VantikPlayer &own = *GamePlayerManager->ThisPlayer();
    V2VantikPlayer *other = GamePlayerManager->OtherPlayer();
    own.PlayerCueBall = WhiteBall;
    if (other) other->PlayerCueBall = WhiteBall;
    if (!PocketlessGameType()) {
        SetCueBallTarget(*WhiteBall);
        return;
    }
    // Who breaks has the white ball; at one screen, the first player.
    const bool ownIsWhite = GamePlayerManager->IsSomebodyHereToPlay();
    own.PlayerCueBall = ownIsWhite ? WhiteBall : YellowBall;
    own.CaromBall = ownIsWhite ? CaromBallType::White : CaromBallType::Yellow;
    if (other) {
        other->PlayerCueBall = ownIsWhite ? YellowBall : WhiteBall;
        other->CaromBall = ownIsWhite ? CaromBallType::Yellow : CaromBallType::White;
        GameCameraManager->SetSideCameraTarget(other->PlayerCueBall->RendererTransform().Object());
    }
    SetCueBallTarget(*GamePlayerManager->CurrentPlayer()->PlayerCueBall);
}

void V2VantikGameManager::ChooseRules() {
    const Bet bet = ClientConnection->MatchData().Bet;
    if (PocketlessGameType())
        GamePlayerManager->SetMatchScore(GameConstants::GetScoreLimit(TheGameType, bet));
    constexpr int firstScore = 3;
    if (PocketlessGameType() && ClientConnection->MatchData().IsFirstMatch)
        GamePlayerManager->SetMatchScore(firstScore);
    SyncApproved = IsSinglePlayer(); // nobody to agree with
    AddMatchRules(*this);
}

// ---- What the states move ----

void V2VantikGameManager::EnableCue() {
    Cue->EnableCue();
}
void V2VantikGameManager::DisableCue() {
    Cue->DisableCue();
}
void V2VantikGameManager::SetCueBallTarget(V2CueBall &ball) {
    Cue->SetCueBallTarget(ball);
    GameCameraManager->SetCueCameraTarget(ball.Object());
}
void V2VantikGameManager::StopWandering() {
    GameCameraManager->StopWandering();
}
void V2VantikGameManager::ChangeTargetToWhiteBall() {
    TableCamera->ChangeTargetToWhiteBall();
}
void V2VantikGameManager::EnableBallTrace() {
    BallTrace->EnableBallTrace(*Cue->TheCueBall);
}
void V2VantikGameManager::DisableBallTrace() {
    BallTrace->DisableBallTrace();
}
void V2VantikGameManager::BeginAgentTurn() {
    if (Agent) Agent->BeginNormalTurn();
}
void V2VantikGameManager::StopAgent() {
    if (Agent) Agent->StopAll();
}

} // namespace UI
} // namespace Ordova
