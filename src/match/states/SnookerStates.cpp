/*
 * Runs a snooker match, in which a foul can lead to a placement, a free ball or an ordinary shot,
 * and some turns can be handed back. The judge decides; the states tell him how a turn ended, then
 * read his verdict to choose what follows. The right to hand a turn back is granted at the end of
 * one turn and used up on entering the next state. The scoreboard follows the judge's two events.
 */
#include "match/states/SnookerStates.h"
#include "foundation/Localization.h"

namespace Ordova {
inline namespace UI {

// ---- Turns that end otherwise ----

void V2SnookerState::EndTurnByClock() {
    // Set before EndTurn, so that the judge knows of the clock when he closes the turn.
    Judge().TimerRunout = true;
    Judge().EndTurn();
    // The next player may hand the turn back only if it was lost while shooting or choosing a free
    // ball, and he doesn't get to place the cue ball.
    Judge().CanSkipTurn = ID() != Reposition && !Judge().IsFreeReposition();
    SayTimeIsUp(Judge().GetFoulCost()); // in one message: what waits gives way to a placement's
}

void V2SnookerState::EndTurnBySkip() {
    constexpr double seconds = 2;
    Say(YouOrHe("ID_YouSkippedTurn", "ID_HeSkippedTurn"), "", seconds);
    Judge().SkipTurn = true;
    Judge().EndTurn();
}

void V2SnookerState::TrySkipTurn() {
    if (Players().IsSomebodyHereToPlay() && Judge().CanSkipTurn) Screen().SetEnableSnookerSkip(true);
    // Used up even when nobody here could be offered it, so that it can't reach a later turn.
    Judge().CanSkipTurn = false;
}

void V2SnookerTurnState::Exit() {
    V2SnookerState::Exit();
    // The offer ends with the state, whether it was taken, the clock ran out or a shot was played.
    Screen().SetEnableSnookerSkip(false);
}

void V2SnookerState::DisplayFoulMessage() {
    constexpr double seconds = 4;
    Say(Judge().GetFoulText(SpeaksToPlayer()), Judge().GetFoulCost(), seconds, Tone::Foul);
}

// ---- The states ----

void V2SnookerStartState::Prepare() {
    constexpr double seconds = 7;
    Screen().SetInfoMessage(WhoBreaks(Players().IsItMyTurn()), Screen().GetGoodLuckMessage(), seconds);
}

void V2SnookerRepositionState::Prepare() {
    mMatch.StartSnookerReposition();
    TrySkipTurn();
}

void V2SnookerFreeBallState::Prepare() {
    mMatch.StartSnookerFreeBall();
    TrySkipTurn();
}

void V2SnookerFreeBallState::Exit() {
    V2SnookerTurnState::Exit();
    mMatch.ApplySelectedFreeBall();
}

void V2SnookerGameplayState::Prepare() {
    TrySkipTurn();
    Judge().HighlightFreeBall();
}

int V2SnookerGameplayState::NextState() {
    constexpr double seconds = 6;
    if (Judge().IsGameOver()) return Gameover;
    // Only a notice: the choice goes on below, and without a foul play continues.
    if (Judge().IsLevel) Screen().SetInfoMessage(Localization::Localize("ID_BlackIsBack"), "", seconds);
    if (!Judge().IsFaul()) return Gameplay;
    DisplayFoulMessage();
    // Placing the cue ball comes before a free ball, which is checked only when no placement is
    // due.
    if (Judge().BreakFoul || Judge().IsFreeReposition()) return Reposition;
    if (Judge().CheckIfItsFreeBall()) return FreeBall;
    // Read by TrySkipTurn when the next state is entered, so the offer goes to the player who
    // follows the foul.
    Judge().CanSkipTurn = true;
    return Gameplay;
}

// ---- Scoreboard ----

V2SnookerGuiUpdateState::V2SnookerGuiUpdateState(PlayedMatch &match)
    : V2SnookerState(match, Kind::GuiUpdate, GuiUpdate, "GuiUpdate") {
    Judge().OnScoreUpdated.Add([this] { ScoreUpdated(); });
    Judge().OnTurnPassed.Add([this] { TurnPassed(); });
}

void V2SnookerGuiUpdateState::Prepare() {
    Screen().InitSnookerScoreboard(Players().ThisPlayer() == Players().CurrentPlayer());
}

void V2SnookerGuiUpdateState::TurnPassed() {
    // Both streaks start from zero, whoever made the last one.
    Players().CurrentPlayer()->StreakPoints = Players().OpponentPlayer()->StreakPoints = 0;
    UpdateSnookerScore(Players().ThisPlayer() != Players().CurrentPlayer()); // the turn is about to pass
}

void V2SnookerGuiUpdateState::ScoreUpdated() {
    V2VantikPlayer &current = *Players().CurrentPlayer();
    const bool isThisPlayer = &current == Players().ThisPlayer();
    // Without a potted ball only the totals below are refreshed; streak and ball row stay as they
    // are.
    if (const SnookerRules::Ball potted = Judge().LastSpottedBall) {
        current.StreakPoints += Judge().Point;
        // One ball is added for each time its value fits into the points: 2 points with a ball of
        // 1 add two, 7 points with a ball of 7 add one. The ball's value must be above zero for
        // the loop to end.
        for (int left = Judge().Point; left > 0; left -= potted->Point)
            Screen().AddBallToSnookerScoreboard(isThisPlayer, potted->BallType);
    }
    UpdateSnookerScore(isThisPlayer);
}

void V2SnookerGuiUpdateState::UpdateSnookerScore(bool leftPlayerTurn) {
    const V2VantikPlayer &left = *Players().ThisPlayer(), &right = *Players().OtherPlayer();
    mMatch.SendScore(left.Points);
    Screen().UpdateSnookerScore(left.Points, right.Points, left.StreakPoints, right.StreakPoints,
                                leftPlayerTurn);
}

} // namespace UI
} // namespace Ordova
