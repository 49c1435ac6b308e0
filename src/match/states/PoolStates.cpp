/*
 * Leads eight-ball and nine-ball from placing the cue ball through the break to ordinary shots.
 * After a foul the next player places the cue ball anywhere, or for a new break if the balls were
 * racked again. The break shares its choice of the next state with ordinary shots.
 */
#include "match/states/PoolStates.h"

namespace Ordova {
inline namespace UI {

int PoolState::NextStateAfterRunout() {
    return IsEightBall() && IsBreak() ? BreakReposition : FaulReposition;
}

std::string PoolState::NextPlayerGetsByClock() const {
    // The condition must match NextStateAfterRunout, or the message promises something other than
    // what follows.
    return IsEightBall() && IsBreak() ? WhoBreaks(!Players().IsItMyTurn()) : NextPlayerGets();
}

void PoolBreakRepositionState::Prepare() {
    constexpr double seconds = 7;
    const bool mine = Players().IsItMyTurn();
    Screen().DropWaitingMessages(); // who breaks says whose turn it is
    Screen().SetInfoMessage(WhoBreaks(mine), Screen().GetGoodLuckMessage(), seconds);
    if (Players().IsSomebodyHereToPlay() && IsEightBall()) Screen().PlayYouAreBreaking();
    Rules().StartLowestIndicator();
    // Asks about the player at the table, whichever device he is on. A new one skips the
    // placement: the state changes from within Prepare, and as Enter has already sent the turn
    // start, the break doesn't send it again.
    if (mine ? !mMatch.IsNewUser() : !mMatch.IsOpponentNewUser()) {
        mMatch.StartEightballBreakReposition();
        return;
    }
    mMatch.ResetTable();
    States().ChangeState(Break);
    mMatch.ChangeTargetToWhiteBall();
}

void PoolBreakState::Prepare() {
    Rules().ResetTable();
    Rules().SetBreakShot(true);
}

int PoolGameplayState::NextState() {
    constexpr double seconds = 2;
    if (Rules().IsGameOver()) return Gameover;
    if (!Rules().IsFaul()) return Gameplay;
    const bool breaksAgain = Rules().IsRackedAgain();
    Say(Rules().GetFoulText(SpeaksToPlayer()),
        breaksAgain ? WhoBreaks(!Players().IsItMyTurn()) : NextPlayerGets(), seconds, Tone::Foul);
    if (!breaksAgain) return FaulReposition;
    mMatch.ResetTable();
    return BreakReposition;
}

void PoolFaulRepositionState::Prepare() {
    mMatch.StartEightballFreeReposition();
    Rules().StartLowestIndicator();
}

void PoolGuiUpdateState::Prepare() {
    if (IsEightBall())
        Screen().InitEightballScoreboard();
    else
        Screen().InitNineBallScoreboard();
}

} // namespace UI
} // namespace Ordova
