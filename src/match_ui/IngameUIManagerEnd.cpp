#include "backend/WebApiConnection.h"
#include "foundation/EnumNames.h"
#include "foundation/Localization.h"
#include "match/TableTask.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameMessageBox.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/MatchResultPanel.h"
#include "match_ui/SceneTransitionPanel.h"
#include "outside_services/OrdovaAnalytics.h"
#include "outside_services/PlatformAccount.h"
#include "outside_services/VideoAdManager.h"
#include "protocol/MatchData.h"
#include "protocol/TournamentData.h"
#include "protocol/UserData.h"
#include "table/V2CameraUIManager.h"

// The end of a match on the screen, and the ways out of it.
namespace Ordova {
inline namespace UI {
using OrdovaNetwork::V2GameOverData;

void IngameUIManager::OpenGameOverWindow(const V2GameOverData &data) {
    const V2PlayerManager &players = *GameManager->GamePlayerManager;
    const bool isFirst = players.ThisPlayer()->PlayerType == OrdovaNetwork::ClientType::Player1;
    const PlayerData &session = *GameManager->WebConnection->PlayerData;
    const OrdovaService::UserData &own = *players.ThisPlayer()->VantikUserData;
    MatchResultPanelData result;
    result.IsWon = data.Win;
    result.IsConceded = data.Conceded;
    result.IsPlayedToTheEnd = data.NormalFinished || !GameManager->IsOnline();
    result.ThisPlayerScore = session.UserScore;
    result.OtherPlayerScore = session.OpponentScore;
    result.Rewards = isFirst ? data.P1MatchRewards : data.P2MatchRewards;
    result.CurrentElo = own.Elo;
    result.PreviousElo = own.Elo - (isFirst ? data.P1EloDif : data.P2EloDif);
    result.ExperienceBoost = isFirst ? data.P1XPBoost : data.P2XPBoost;
    result.CurrentExperience = own.XP;
    result.PreviousExperience = own.XP - (isFirst ? data.P1XpDif : data.P2XpDif);

    SendRoundEvent(data.Win);
    if (data.Win) UnlockVictory();

    const bool someoneHereWon = data.Win || GameManager->IsHotseat;
    PlaySound(someoneHereWon ? SoundType::Win : SoundType::Lose, true);
    if (someoneHereWon) PlaySound(SoundType::YouWonMatch, true);
    SetInfoMessageNoWait("", "", 0, false);                     // no word about turns any more
    while (!OpenPanels.empty()) OpenPanels.back()->HidePanel(); // a question about this match, its menu
    MatchResultPanel->ShowPanel(result);
}

void IngameUIManager::UnlockVictory() const {
    auto *account = World().Try<PlatformAccount>();
    if (!account) return;
    const GameType game = GameManager->TheGameType;
    if (game != GameType::SixRedSnooker) account->Unlock("Won" + std::string(NameOfMember(game)));
    if (GameManager->WebConnection->PlayerData->MatchData->Bet == Bet::Ranked)
        account->Unlock("FirstRankedWin");
}

// How a round of an arena ended, for the statistics.
void IngameUIManager::SendRoundEvent(bool isWon) const {
    const PlayerData &player = *GameManager->WebConnection->PlayerData;
    const auto *progress = player.GetUserTournamentProgress(GameManager->TheGameType);
    auto *statistics = World().Try<OrdovaAnalytics>();
    if (!statistics || !progress || !progress->CurrentTierIndex || player.MatchData->Bet != Bet::Ranked)
        return;
    statistics->SendEvent("RankedBetSystem",
                          "Round" + std::to_string(progress->CurrentRoundIndex.value_or(0)) +
                              (isWon ? "Won" : "Lose"),
                          "Tier " + std::to_string(*progress->CurrentTierIndex + 1), 1);
}

void IngameUIManager::ShowQuitMessageBox() {
    GameManager->Line().SendQuitRequest();
    const Bet bet = GameManager->ClientConnection->MatchData().Bet;
    const char *question = GameManager->Task ? GameManager->Task->QuestionToLeave() : nullptr;
    if (!question)
        question = GameManager->IsGameStarted // else the opponent hasn't come, and nothing is lost
                       ? GetQuitConfirmationText(GameManager->TheMatchType, bet, GameManager->IsGameOver)
                       : "ID_AskReturnLobby";
    using Type = IngameMessageBox::ButtonType;
    MessageBox->ShowMessageBox(
        Localization::Localize("ID_ReturnToLobby"), Localization::Localize(question),
        {{Localization::Localize("ID_Yes"),
          [this] { GameManager->IsChallenge ? DirectReturnToLobby() : ReturnToLobbyAfterVideo(); },
          Type::Blue},
         {Localization::Localize("ID_No"), {}, Type::Yellow}});
}
void IngameUIManager::ReturnToLobbyAfterVideo() {
    const auto leave = [this] { DirectReturnToLobby(); };
    auto *videos = World().Try<VideoAdManager>();
    videos ? videos->ShowInterstitalAd(this, leave) : leave();
}

const char *IngameUIManager::GetQuitConfirmationText(MatchType matchType, Bet bet, bool isGameOver) {
    const bool ranked = bet == Bet::Ranked;
    const bool counts = matchType == MatchType::Normal || matchType == MatchType::Tournament ||
                        (matchType == MatchType::VersusAI && ranked);
    if (!counts) return "ID_AskReturnLobby";
    if (isGameOver) return "ID_QuitConfirmationMessageGameOver";
    return ranked ? "ID_QuitConfirmationMessageRanked" : "ID_QuitConfirmationMessageCasual";
}

void IngameUIManager::DirectReturnToLobby() {
    PlayerData &session = *GameManager->WebConnection->PlayerData;
    session.UserScore = session.OpponentScore = 0;
    if (!GameManager->IsTutorial) CameraUIMgr->SaveAimCameraPref(); // a lesson chose it for him
    TransitionPanel->ShowPanel();
    GameManager->ClientConnection->ReturnToLobby();
}

} // namespace UI
} // namespace Ordova
