/*
 * Runs a carom match from the opening message to game over and keeps its scoreboard. The start
 * state leads to the break, the break to ordinary shots, and these repeat until the judge ends the
 * game. A foul after which the balls were racked again leads back to the break, which shares its
 * choice of the next state with ordinary shots. The scoreboard state is driven by two events of
 * the judge, so the judge must exist before it is built.
 */
#include "match/states/CaromStates.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include <utility>

namespace Ordova {
inline namespace UI {
constexpr double BreakMessageSeconds = 7;

std::string V2CaromState::ScoreToWin() const {
    return FormatText(Localization::Localize("ID_ScorePointsToWin"), Players().SetScore);
}

void V2CaromStartState::Prepare() {
    Screen().SetInfoMessage(WhoBreaks(Players().IsItMyTurn()),
                            ScoreToWin() + ". " + Screen().GetGoodLuckMessage(), BreakMessageSeconds);
}

void V2CaromGameplayState::Prepare() {
    // Off and on again, so that the trace belongs to the player now at the table, who has a cue
    // ball of his own.
    mMatch.DisableBallTrace();
    mMatch.SetCueBallTarget(*Players().CurrentPlayer()->PlayerCueBall);
    mMatch.EnableBallTrace();
}

void V2CaromBreakState::Prepare() {
    Rules().SetBreakShot(true);
    // The first entry gets true from the exchange and shows the task alone; later ones get false
    // and say who breaks.
    if (!std::exchange(mFirstBreak, false)) // the turn's notice has named the task
        Screen().SetInfoMessage(WhoBreaks(Players().IsItMyTurn()), ScoreToWin(), BreakMessageSeconds);
    else if (Players().IsSomebodyHereToPlay())
        Screen().SetInfoMessage("", Rules().GetTask(), BreakMessageSeconds);
    V2CaromGameplayState::Prepare();
}

int V2CaromGameplayState::NextState() {
    constexpr double seconds = 2;
    // Proceed has closed the turn with the judge, but it passes only in Exit, so IsItMyTurn still
    // speaks of whoever has just shot.
    if (Rules().IsGameOver()) return Gameover;
    if (!Rules().IsFaul()) return Gameplay;

    const bool isLaidAgain = Rules().IsRackedAgain(), explains = mMatch.IsHotseat || SpeaksToPlayer();
    Say(Rules().GetFoulText(SpeaksToPlayer()),
        explains && !isLaidAgain ? Localization::Localize("ID_CaromBreakFoul") : NextPlayerGets(), seconds,
        Tone::Foul);
    if (!isLaidAgain) return Gameplay;
    mMatch.ResetTable();
    return Break;
}

// ---- Scoreboard ----

V2CaromGuiUpdateState::V2CaromGuiUpdateState(PlayedMatch &match)
    : V2CaromState(match, Kind::GuiUpdate, GuiUpdate, "GuiUpdate") {
    // The callbacks hold a bare pointer to this state, so it must live as long as the judge can
    // raise them.
    Rules().OnScoreUpdated.Add([this] { ScoreUpdated(); });
    Rules().OnTurnPassed.Add([this] { TurnPassed(); });
}

void V2CaromGuiUpdateState::Prepare() {
    const V2VantikPlayer *mine = Players().ThisPlayer();
    Screen().InitCaromScoreboard(mine->CaromBall, mine == Players().CurrentPlayer());
}

void V2CaromGuiUpdateState::ScoreUpdated() {
    ++Players().CurrentPlayer()->StreakPoints;
    UpdateCaromScore(Players().ThisPlayer() == Players().CurrentPlayer());
}

void V2CaromGuiUpdateState::TurnPassed() {
    Players().CurrentPlayer()->StreakPoints = Players().OpponentPlayer()->StreakPoints = 0;
    ++Players().CurrentPlayer()->CueTurnCount;
    // If this device's player has just shot, the comparison gives false and the right side is
    // marked as next.
    UpdateCaromScore(Players().ThisPlayer() != Players().CurrentPlayer()); // the turn is about to pass
}

void V2CaromGuiUpdateState::UpdateCaromScore(bool leftPlayerTurn) {
    // Left is this device's player, whoever shoots, and only his points are sent.
    const V2VantikPlayer &left = *Players().ThisPlayer(), &right = *Players().OtherPlayer();
    mMatch.SendScore(left.Points);
    Screen().UpdateCaromScore(left.Points, right.Points, left.StreakPoints, right.StreakPoints,
                              leftPlayerTurn, left.CueTurnCount, right.CueTurnCount);
}

} // namespace UI
} // namespace Ordova
