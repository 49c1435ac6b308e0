#pragma once
#include "match/rules/IGameRules.h"
#include "match/rules/JudgedMatch.h"

namespace Ordova {

// The match as its states see it: a judged match that they drive from shot to shot. The game manager derives
// from it; a test puts a stand-in in its place.
class PlayedMatch : public JudgedMatch {
public:
    bool SyncApproved = false;             // both devices agree on the table after the last shot
    std::unique_ptr<IGameRules> GameRules; // none in practice, except in snooker
    SnookerRules *SnookerJudge = nullptr;  // the same, in snooker
    Engine::Ref<TableTask> Task;           // in challenges and lessons: stands in for a judge

    virtual bool IsNewUser() const = 0; // this device's player has no experience yet
    virtual bool IsOpponentNewUser() const = 0;

    virtual void SendTurnStart() = 0;      // a new turn, with its clock
    virtual void StopTimer() = 0;          // nobody's clock runs any more
    virtual void SendTimeExpired() = 0;    // the clock of the player at the table ran out
    virtual void SendScore(int score) = 0; // of this device's player
    virtual void ClientSendSyncTurn() = 0; // the balls rest after a shot: both devices compare their tables
    virtual void ApproveSync() = 0;
    virtual void ResetTable() = 0; // racks the balls again
    virtual void ReportGameResult() = 0;

    virtual void StartEightballBreakReposition() = 0;
    virtual void StartEightballFreeReposition() = 0;
    virtual void StartSnookerReposition() = 0;
    virtual void StartSnookerFreeBall() = 0;
    virtual void ApplySelectedFreeBall() = 0; // ends the choice of a free ball

    virtual void EnableCue() = 0;
    virtual void DisableCue() = 0;
    virtual void SetCueBallTarget(V2CueBall &ball) = 0; // of the cue and its camera
    virtual void StopWandering() = 0;                   // the camera that strolls through the waiting room
    virtual void ChangeTargetToWhiteBall() = 0;         // the table's side camera
    virtual void EnableBallTrace() = 0;                 // of the current player's cue ball, in carom
    virtual void DisableBallTrace() = 0;

    virtual void BeginAgentTurn() = 0; // the computer plays
    virtual void StopAgent() = 0;      // forgets what it was about to do
};

} // namespace Ordova
