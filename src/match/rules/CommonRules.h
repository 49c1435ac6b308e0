#pragma once
#include "engine/core/Event.h"
#include "foundation/Logger.h"
#include "match/rules/IGameRules.h"
#include "match/rules/JudgedMatch.h"

namespace Ordova {
inline namespace UI {

// What all judges share.
class CommonRules : public IGameRules {
public:
    Engine::Event<> OnScoreGetted; // during the shot: something worth a remark

    void SetBreakShot(bool isBreakshot) override { mIsBreakShot = isBreakshot; }
    bool IsBreakShot() const override { return mIsBreakShot; }

    void UpdateTurnData() override;
    // The player at the table gets this, the other one the opposite.
    void SetPlayerResults(OrdovaNetwork::PlayerGameResultType gameResult);

protected:
    explicit CommonRules(JudgedMatch &match);

    // The text of a foul, or of anything else that the player at the table did: keys of what he reads and of
    // what the other one does. The second text names him, the first one may name his balls.
    struct Words {
        const char *You = "", *He = "";
    };
    std::string Tell(Words words, bool toPlayer) const;

    // Counts a clean pot of this device's player for its objectives: those of online matches only.
    void ReportPot(OrdovaService::ObjectiveType ofThisGame, int potsInShot, GameType gameOfDouble);
    // Hands a record on if it is of this judge's discipline.
    template <class Judge, class Record>
    void Take(const OrdovaNetwork::RuleRecord &record, void (Judge::*update)(const Record &)) {
        if (const auto *own = std::get_if<Record>(&record))
            (static_cast<Judge *>(this)->*update)(*own);
        else
            Logger::LogError("The game server sent the rules of another discipline.");
    }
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
