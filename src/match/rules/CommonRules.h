#pragma once
#include "engine/core/Event.h"
#include "match/rules/IGameRules.h"
#include "match/rules/JudgedMatch.h"

namespace Ordova {
inline namespace UI {

// What all judges share. An event's handlers run inside EndTurn, before the turn passes.
class CommonRules : public IGameRules {
public:
    Engine::Event<> OnTurnPassed;  // the other player is next
    Engine::Event<> OnScoreGetted; // during the shot: something worth a remark

    void SetBreakShot(bool isBreakshot) override { mIsBreakShot = isBreakshot; }
    bool IsBreakShot() const override { return mIsBreakShot; }

    void UpdateTurnData(); // reads again whose turn it is
    // The player at the table gets this, the other one the opposite.
    void SetPlayerResults(OrdovaNetwork::PlayerGameResultType gameResult);

protected:
    explicit CommonRules(JudgedMatch &match);

    // Counts a clean pot of this device's player for its objectives: those of online matches only.
    void ReportPot(OrdovaService::ObjectiveType ofThisGame, int potsInShot, GameType gameOfDouble);
    template <class Record>
    void FillFromMatch(Record &record) const { // what every record of a shot ends with
        record.CurrentState = mMatch.GameStateManager->CurrentState();
        record.PreviousState = mMatch.GameStateManager->PreviousState();
        record.SyncSent = mMatch.GameStateManager->SyncSent;
        record.SyncTurnData = mMatch.GetSyncTurnData();
    }

    JudgedMatch &mMatch;
    V2PlayerManager &mPlayerManager;
    V2VantikPlayer *mCurrentPlayer = nullptr; // at the table in this shot
    V2VantikPlayer *mOpponentPlayer = nullptr;
    bool mIsTurnContinue = false; // the shot is open: from BeginTurn to EndTurn
    bool mShouldPassTurn = true;  // until something keeps the turn
    bool mIsBreakShot = false;
};

} // namespace UI
} // namespace Ordova
