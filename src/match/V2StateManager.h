#pragma once
#include "foundation/MatchKinds.h"
#include "match/V2IState.h"
#include <map>
#include <memory>
#include <vector>

namespace Ordova {

// Runs the states of a match by number: one current state, and global states beside it. Knows no discipline.
// The game manager fills it, starts state 0 and the global states, and updates it once a frame.
class V2StateManager {
public:
    bool SyncRequest = false;   // a shot or placement was made: both devices must agree once the balls rest
    bool SyncSent = false;      // asked for; waiting for the approval
    bool SendTurnStart = false; // the next state with a shot begins a new turn
    int TurnNumber = 0;         // 1 is the break
    bool IsGameOver = false;    // the result stands; a game-over state must not settle it again

    void AddState(std::unique_ptr<V2IState> state); // a number may be taken once; throws otherwise
    void AddGlobalState(std::unique_ptr<V2IState> state);
    bool HasState(int stateID) const { return mStates.contains(stateID); }
    void StartState(int stateID);
    void StartGlobalStates();
    // Leaves the current state and enters that one, even if it is the same. Ignores an unknown number.
    void ChangeState(int stateID);
    void LeaveState(); // none is current until the next StartState or SetStates
    void SetStates(int currentState, int previousState); // without leaving or entering anything
    void Update();
    void Proceed() { mCurrentState->Proceed(); }
    bool IsPlacement() const { return mCurrentState && mCurrentState->IsPlacement(); }
    void TryGameOver(GameType gameType); // the result came from outside

    void NotifyTurnTimerRunout(int turnNumber);
    void NotifyTurnSkipped(int turnNumber);
    void NotifyTurnChanged(bool isMyTurn, bool isHotseat);

    int CurrentState() const { return mCurrentState ? mCurrentState->ID() : 0; }
    int PreviousState() const { return mPreviousState ? mPreviousState->ID() : 0; }

private:
    std::map<int, std::unique_ptr<V2IState>> mStates;
    std::vector<std::unique_ptr<V2IState>> mGlobalStates;
    V2IState *mPreviousState = nullptr;
    V2IState *mCurrentState = nullptr;
};

} // namespace Ordova
