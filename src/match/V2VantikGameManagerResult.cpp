#include "backend/WebApiConnection.h"
#include "backend/contracts/MatchResultRequest.h"
#include "engine/storage/Digest.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/Localization.h"
#include "match/BallInHand.h"
#include "match/MatchScene.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "match/V2MultiSessionClient.h"
#include "table/V2CameraManager.h"
#include <random>

// The end of a match, what is reported of it, and the next one.
namespace Ordova {
inline namespace UI {
using namespace OrdovaNetwork;
using namespace OrdovaService;

void V2VantikGameManager::ReportGameResult() {
    if (IsOnline())
        ClientConnection->SendGameResult({GamePlayerManager->GameResult()});
    else
        SendGetMatchResultRequest(false, false);
}

void V2VantikGameManager::SendRankedVersusAIQuit() {
    SendGetMatchResultRequest(true, false);
}

void V2VantikGameManager::SendGetMatchResultRequest(bool isQuitting, bool isTimerExpire) {
    const bool gaveUp = isQuitting || isTimerExpire;
    if (!gaveUp && (IsHotseat || WebApiConnection::IsOfflineModeEnabled)) {
        GameOver(GetOfflineVersusAIGameOverData());
        return;
    }
    // Against the computer, this device is always the first player.
    const auto request =
        MakeResultRequest(gaveUp ? GameResultType::Player2Win : GamePlayerManager->GameResult(), !isQuitting);
    std::function<void(const ResponseResult<V2GameOverData> &)> answer;
    if (!isQuitting)
        answer = [match = Engine::Ref(this)](const ResponseResult<V2GameOverData> &response) {
            if (match)
                match->GameOver(response.Status == ResponseCode::Success
                                    ? response.Data
                                    : match->GetOfflineVersusAIGameOverData());
        };
    WebConnection->PostData<V2GameOverData>("user/result", request, answer);
}

MatchResultRequest V2VantikGameManager::MakeResultRequest(GameResultType result, bool normalFinished) const {
    const OrdovaService::MatchData &match = ClientConnection->MatchData();
    const V2VantikPlayer &player1 = *GamePlayerManager->GetPlayerWithType(ClientType::Player1);
    const V2VantikPlayer &player2 = *GamePlayerManager->GetPlayerWithType(ClientType::Player2);
    const auto cueOf = [](const V2VantikPlayer &player) {
        const UserItemData *cue = player.GetEquippedCueItem();
        return cue ? cue->ItemData.ItemId : NoGuid;
    };
    MatchResultRequest request;
    request.P1PlayerId = player1.PlayerId();
    request.P2PlayerId = player2.PlayerId();
    request.Result = result;
    request.GameType = TheGameType;
    request.MatchType = TheMatchType;
    request.Bet = match.Bet;
    request.P1RoomId = request.P2RoomId = match.User->RoomId;
    request.GameStartTime = *mMatchStartTime;
    request.GameEndTime = std::chrono::system_clock::now();
    request.P1CueStickId = cueOf(player1);
    request.P2CueStickId = cueOf(player2);
    request.NormalFinished = normalFinished;
    request.AIUserData = WebConnection->AIOpponentUser;
    request.RequestId = HashRequestId(player1.PlayerId() + match.MatchId);
    return request;
}

// Different for each request: the key is thrown away.
std::string V2VantikGameManager::HashRequestId(const std::string &text) {
    std::random_device random;
    std::string key(32, 0);
    for (char &byte : key) byte = char(random());
    return Engine::Hex(Engine::HmacSha256(key, text));
}

V2GameOverData V2VantikGameManager::GetOfflineVersusAIGameOverData() const {
    V2GameOverData data;
    data.Result = GamePlayerManager->GameResult();
    data.NormalFinished = true;
    const UserData &first = *GamePlayerManager->GetPlayerWithType(ClientType::Player1)->VantikUserData;
    const UserData &second = *GamePlayerManager->GetPlayerWithType(ClientType::Player2)->VantikUserData;
    data.P1Elo = first.Elo, data.P2Elo = second.Elo;
    data.P1Chips = first.Chips, data.P2Chips = second.Chips;
    data.P1XP = first.XP, data.P2XP = second.XP;
    const bool isFirst = GamePlayerManager->ThisPlayer()->PlayerType == ClientType::Player1;
    data.Win = data.Result == (isFirst ? GameResultType::Player1Win : GameResultType::Player2Win);
    return data;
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
    Screen->SetHitPanelInteraction(false, false);
    if (data.Win) ++WebConnection->PlayerData->SessionMatchWonCount;
}

// ---- The next match ----

void V2VantikGameManager::RestartGameAsVersusAI(bool isOpponentFromDatabase) {
    if (isOpponentFromDatabase) WebConnection->PostData<std::string>("user/timeout/", std::string(), {});
    WebConnection->IsAIOpponentFromDatabase = isOpponentFromDatabase;
    EnterLocalMatch(*WebConnection, TheGameType, MatchType::VersusAI);
}

void V2VantikGameManager::RestartGameAsHotseat() {
    EnterLocalMatch(*WebConnection, TheGameType, MatchType::Hotseat);
}

} // namespace UI
} // namespace Ordova
