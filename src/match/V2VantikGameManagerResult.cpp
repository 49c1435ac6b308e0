#include "backend/WebApiConnection.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/Localization.h"
#include "match/BallInHand.h"
#include "match/MatchScene.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "table/V2CameraManager.h"

// The end of a match, what is reported of it, and the next one.
namespace Ordova {
inline namespace UI {
using namespace OrdovaNetwork;

void V2VantikGameManager::ReportGameResult() {
    Line().SendGameResult({GamePlayerManager->GameResult()});
}

void V2VantikGameManager::GameOver(const V2GameOverData &data) {
    if (IsGameOver) return;
    CrossPlatformInput::SetGameplayInput(false);
    IsGameOver = true;
    if (BallInHand *placement = Placement()) placement->DisableReposition(); // hides its message
    if (data.Conceded && data.Win)
        Screen->SetInfoMessageNoWait(Localization::Localize("ID_OpponentConceded"), "", 2, false);
    IngameUIManager->OpenGameOverWindow(data);
    GameStateManager->TryGameOver(TheGameType);
    GameCameraManager->SwitchState(V2CamManagerState::Wander);
    DisableCue();
    if (data.Win) ++WebConnection->PlayerData->SessionMatchWonCount;
}

// ---- The next match ----

void V2VantikGameManager::RestartGameAsVersusAI(bool isOpponentFromDatabase) {
    if (isOpponentFromDatabase) WebConnection->Post(OrdovaService::Calls::OpponentTimedOut, "");
    WebConnection->IsAIOpponentFromDatabase = isOpponentFromDatabase;
    EnterLocalMatch(*WebConnection, TheGameType, MatchType::VersusAI);
}

void V2VantikGameManager::RestartGameAsHotseat() {
    EnterLocalMatch(*WebConnection, TheGameType, MatchType::Hotseat);
}

} // namespace UI
} // namespace Ordova
