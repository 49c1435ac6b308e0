#include "backend/WebApiConnection.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/IngameAudioManager.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "foundation/Phrases.h"
#include "match/BallInHand.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2PlayerInfo.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/SnookerRules.h"
#include "protocol/live/GameConstants.h"
#include "table/V2Cue.h"

// Turns that end without a shot: the clock, skips, conceding, and time spent away from the game.
namespace Ordova {
inline namespace UI {
namespace {
constexpr double NoticeSeconds = 2;
} // namespace

using namespace OrdovaNetwork;

// ---- The clocks ----

void V2VantikGameManager::SetUpClocks() {
    for (const auto &player : {LeftPlayerInfo, RightPlayerInfo}) {
        player->Initialize(*this);
        player->RunoutTimeSfx = GameAudioManager->GetClip("RunoutTime");
        player->AboutToExpireSfx = GameAudioManager->GetClip("AboutToExpire");
        GameAudioManager->RegisterAudioSource(AudioSourceType::Sfx, *player->audio());
    }
}

void V2VantikGameManager::StartClock() {
    StopTimer();
    (IsItMyTurn() ? LeftPlayerInfo : RightPlayerInfo)
        ->StartTimer(IsFirstTurn() ? GameConstants::FirstBreakBonus : 0);
}

void V2VantikGameManager::StopTimer() {
    for (const auto &player : {LeftPlayerInfo, RightPlayerInfo}) player->StopTimer();
}

// A person at another device doesn't wait while somebody reads the rules.
void V2VantikGameManager::HoldClocks() {
    const bool holds = Screen->IsLineLost() || (!IsAgainstPerson() && Screen->IsDialogOpen());
    for (const auto &player : {LeftPlayerInfo, RightPlayerInfo})
        holds ? player->PauseTimer() : player->ResumeTimer();
}

void V2VantikGameManager::SendTimeExpired() {
    const int turn = GameStateManager->TurnNumber;
    IsTurnTimerExpired = true;
    if (GamePlayerManager->IsSomebodyHereToPlay()) LockControls();
    if (IsAgainstPerson()) CheckTimeExpire();
    Line().SendTimerExpired(turn);
}

bool V2VantikGameManager::IsAgainstPerson() const {
    return IsOnline() || ClientConnection->MatchData().IsAIOpponentFromDatabase;
}

void V2VantikGameManager::CheckTimeExpire() {
    if (GamePlayerManager->IsItMyTurn()) ++TimeExpiredCount;
    constexpr int Limit = GameConstants::MaxTimeExpiredCount;
    if (TimeExpiredCount == Limit - 1) WarnOfLoss();
    if (TimeExpiredCount < Limit) return;
    Screen->SetInfoMessageNoWait(FormatText(Localization::Localize("ID_InactiveRounds"), Limit),
                                 Localization::Localize("ID_LostByInactivity"), NoticeSeconds, false);
    Line().SendLostByTimerExpire();
}

void V2VantikGameManager::WarnOfLoss() {
    Screen->SetFoulMessage(Localization::Localize("ID_InactiveWarning"), Exclaimed(Say("ID_Warning")),
                           NoticeSeconds);
}

void V2VantikGameManager::TurnTimerRunout(int turnNumber) {
    Logger::Log("TurnTimerRunout received", LogLevel::Debug_5);
    OthersTimeExpiredCount += !GamePlayerManager->IsItMyTurn();
    const bool warns = IsAgainstPerson() && GamePlayerManager->IsItMyTurn() &&
                       TimeExpiredCount == GameConstants::MaxTimeExpiredCount - 1;
    if (BallInHand *placement = Placement()) placement->StopRepositionSync();
    GameStateManager->NotifyTurnTimerRunout(turnNumber);
    ClientSendSyncTurn();
    if (warns) WarnOfLoss(); // which matters more than whose turn it is now
}

// Whoever looks at another window loses no time: his clock runs on. But while the whole device stood still,
// no clock did, and an opponent who is no computer would have waited in vain.
void V2VantikGameManager::ChargeAbsence(double away) {
    if (IsOnline() || !IsAgainstPerson() || IsGameOver) return; // online, the server counts
    const int turns = int(away / (LeftPlayerInfo->MaxTime() + RightPlayerInfo->MaxTime()));
    constexpr int Limit = GameConstants::MaxTimeExpiredCount;
    const bool lost = TimeExpiredCount < Limit && turns >= Limit - TimeExpiredCount;
    if (!lost && turns < 2) return;
    TimeExpiredCount += lost ? Limit : turns;
    CheckTimeExpire();
}

void V2VantikGameManager::LockControls() {
    if (IsRepositionActive()) Placement()->DisableReposition();
    StopTimer();
    Cue->DisableCue();
}

void V2VantikGameManager::SendSkipTurn() {
    IsTurnSkipped = true;
    Screen->SetEnableSnookerSkip(false);
    LockControls();
    Line().SendSkipTurn();
}

void V2VantikGameManager::TurnSkipped(int turnNumber) {
    Logger::Log("TurnSkipped received", LogLevel::Debug_5);
    GameStateManager->NotifyTurnSkipped(turnNumber);
    ClientSendSyncTurn();
    IsTurnSkipped = false;
}

void V2VantikGameManager::GetTurnSkipConfirm() {
    LockControls();
    Line().SendConfirmTurnSkip();
}

void V2VantikGameManager::SendConcede() {
    if (IsGameOver || !GameRules->CanPlayerConcede()) return;
    Screen->DisableConcede();
    Line().SendConcede();
}

void V2VantikGameManager::AllowConcede() {
    if (SnookerJudge) SnookerJudge->IsConcedeAllowed = true;
    GetEnableConcede();
}
void V2VantikGameManager::GetEnableConcede() {
    if (IsSnooker(TheGameType)) Screen->EnableConcede();
}

void V2VantikGameManager::ShowSessionTimeOut() {
    if (!IsGameStarted) Screen->ShowSessionTimeOut();
}

} // namespace UI
} // namespace Ordova
