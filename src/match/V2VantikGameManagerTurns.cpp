#include "engine/core/World.h"
#include "engine/physics/SphereBody.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/CaromRules.h"
#include "match/rules/EightBallRules.h"
#include "match/rules/NineBallRules.h"
#include "match/rules/SnookerRules.h"
#include "match_ui/IngameUIManager.h"
#include "realtime/V2MultiSessionClient.h"
#include "table/V2Ball.h"
#include <algorithm>

// How two devices agree on the table after each shot. At one device the approval is given at once.
namespace Ordova::inline UI {
using namespace OrdovaNetwork;

void V2VantikGameManager::SendTurnStart() {
    const int turn = ++GameStateManager->TurnNumber;
    IsTurnTimerExpired = false;
    OnCueTurnChanged(turn);
    if (IsOnline()) ClientConnection->SendTurnStart({turn, GamePlayerManager->CurrentPlayer()->PlayerType});
    Screen->NotifyTurnStart();
}

void V2VantikGameManager::ClientSendSyncTurn() {
    SyncApproved = !IsOnline();
    if (!IsOnline()) return;
    auto &client = *ClientConnection;
    if (auto *eightBall = dynamic_cast<EightBallRules *>(GameRules.get()))
        client.SendEightBallSyncTurn(eightBall->GetEightBallRuleData());
    else if (auto *nineBall = dynamic_cast<NineBallRules *>(GameRules.get()))
        client.SendNineBallSyncTurn(nineBall->GetNineBallRuleData());
    else if (auto *snooker = dynamic_cast<SnookerRules *>(GameRules.get()))
        client.SendSnookerSyncTurn(snooker->GetSnookerRuleData());
    else
        client.SendCaromSyncTurn(dynamic_cast<CaromRules &>(*GameRules).GetCaromRuleData());
}

void V2VantikGameManager::ApproveSync() {
    Logger::Log("Sync approved.", LogLevel::Debug_5);
    SyncApproved = true;
    ClientConnection->SendConfirmSyncApprove();
}

void V2VantikGameManager::OutOfSync() {
    Screen->SetInfoMessageNoWait(Localization::Localize("ID_OutOfSync"),
                                 Localization::Localize("ID_MayReturnLobby"), 2, false);
}

SyncTurnData V2VantikGameManager::GetSyncTurnData() const {
    SyncTurnData snapshot{GamePlayerManager->CurrentPlayer()->PlayerId(), {}};
    for (const auto &ball : mBallArray)
        snapshot.BallArray.push_back(
            {ball->ID, ball->State(), ball->transform().Position(), ball->transform().Rotation()});
    return snapshot;
}

// ---- The server's word on the table ----

void V2VantikGameManager::ApplySyncTurn(SyncTurnData snapshot, bool setSyncApproved) {
    Start([this, snapshot, setSyncApproved]() -> Engine::Routine {
        constexpr double AskAgain = 0.1; // seconds
        while (!AreBallsResting) co_await Engine::RealSeconds(AskAgain);
        for (const TransformData &entry : snapshot.BallArray) AdoptBall(entry);
        if (auto *nineBall = dynamic_cast<NineBallRules *>(GameRules.get())) nineBall->StartLowestIndicator();
        AreBallsResting = false;
        if (setSyncApproved) ApproveSync();
    });
}

void V2VantikGameManager::AdoptBall(const TransformData &entry) {
    const auto ball = std::ranges::find(mBallArray, entry.ID, [](const auto &b) { return b->ID; });
    if (ball == mBallArray.end()) {
        Logger::LogError("Sync mismatch!", LogLevel::Debug_5);
        return;
    }
    V2Ball &found = **ball;
    if (entry.State == BallState::OnTable) {
        found.Sync({entry.Position, entry.Rotation, entry.State});
        return;
    }
    if (entry.State == found.State()) return;
    const bool pocketed = entry.State == BallState::Pocketed;
    if (found.IsCueBall())
        pocketed ? InformCueBallPocketed() : InformCueBallJumpOffTable();
    else
        pocketed ? InformBallPocketed(found.Object()) : InformBallJumpOffTable(found.Object());
    found.MakeInactive(entry.State);
}

void V2VantikGameManager::ApplyResetSyncTurn(const ResetSyncData &record, bool fullSync) {
    GamePlayerManager->SetTurn(record.CurrentPlayerID);
    GameStateManager->TurnNumber = record.TurnNumber;
    if (fullSync) {
        GameStateManager->ChangeState(record.CurrentGameState);
        GameStateManager->SetStates(record.CurrentGameState, record.PreviousGameState);
        GameStateManager->SyncSent = record.SyncSent;
    }
    ApproveSync();
}

void V2VantikGameManager::SendGameRuleData(bool fullSync) {
    auto &client = *ClientConnection;
    if (auto *eightBall = dynamic_cast<EightBallRules *>(GameRules.get()))
        client.SendEightBallRuleData(eightBall->GetEightBallRuleData(), fullSync);
    else if (auto *nineBall = dynamic_cast<NineBallRules *>(GameRules.get()))
        client.SendNineBallRuleData(nineBall->GetNineBallRuleData(), fullSync);
    else if (auto *snooker = dynamic_cast<SnookerRules *>(GameRules.get()))
        client.SendSnookerRuleData(snooker->GetSnookerRuleData(), fullSync);
    else
        client.SendCaromRuleData(dynamic_cast<CaromRules &>(*GameRules).GetCaromRuleData(), fullSync);
}

void V2VantikGameManager::UpdateEightBallRuleData(const EightBallRuleData &record) {
    dynamic_cast<EightBallRules &>(*GameRules).UpdateEightBallRuleData(record);
}

void V2VantikGameManager::UpdateNineBallRuleData(const NineBallRuleData &record) {
    dynamic_cast<NineBallRules &>(*GameRules).UpdateNineBallRuleData(record);
}

void V2VantikGameManager::UpdateCaromRuleData(const CaromRuleData &record) {
    dynamic_cast<CaromRules &>(*GameRules).UpdateCaromRuleData(record);
}

void V2VantikGameManager::UpdateSnookerRuleData(const SnookerRuleData &record) {
    dynamic_cast<SnookerRules &>(*GameRules).UpdateSnookerRuleData(record);
}

void V2VantikGameManager::UpdateTurnData() {
    dynamic_cast<CommonRules &>(*GameRules).UpdateTurnData();
}

} // namespace Ordova::inline UI
