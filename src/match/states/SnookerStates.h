/*
 * Declares the states of a snooker match and the ways between them. Play starts with a placement,
 * goes on to shots, and returns to a placement or a free ball after certain fouls. Placements,
 * free balls and shots share a base that lets the turn be handed back and picks the state after a
 * turn that ended without a shot. They all rely on the snooker judge, who must be set in the match
 * before the scoreboard state is built.
 */
#pragma once
#include "match/rules/SnookerRules.h"
#include "match/states/MatchState.h"

// Snooker and six-red snooker.
namespace Ordova {
inline namespace UI {

class V2SnookerState : public MatchState {
public:
    enum StateType { Start = 0, Reposition = 1, FreeBall = 2, Gameplay = 3, Gameover = 4, GuiUpdate = 5 };

protected:
    using MatchState::MatchState;
    // Replaces the base version because the judge must hear of the clock first, and the message
    // names the foul's cost.
    void EndTurnByClock() override;
    void EndTurnBySkip() override; // no foul: who fouled before plays again

    // Dereferenced without a check, so these states belong only in a match that has a snooker
    // judge.
    SnookerRules &Judge() const { return *mMatch.SnookerJudge; }
    // Called from Prepare of the three turn states; it also withdraws the permission, so one grant
    // makes one offer.
    void TrySkipTurn(); // offers to hand the turn back
    void DisplayFoulMessage();
};

class V2SnookerStartState : public V2SnookerState {
public:
    explicit V2SnookerStartState(PlayedMatch &match) : V2SnookerState(match, Kind::Start, Start, "Start") {}

protected:
    void Prepare() override;
    int NextState() override { return Reposition; }
};

// A turn that can be handed back while it lasts.
class V2SnookerTurnState : public V2SnookerState {
public:
    // Takes the offer off the screen after the common part, which may pass the turn.
    void Exit() override;

protected:
    using V2SnookerState::V2SnookerState;
    // Permits the request in general; whether the player is shown the offer depends on the judge's
    // CanSkipTurn.
    bool CanBeSkipped() const override { return true; }
    // A free ball follows a foul of the other player only: who is handed the turn back has none.
    int NextStateAfterRunout() override {
        // Placement wins if both are true; with neither, the next player simply shoots.
        return Judge().IsFreeReposition() ? Reposition : Judge().IsFreeBall() ? FreeBall : Gameplay;
    }
};

class V2SnookerRepositionState : public V2SnookerTurnState {
public:
    explicit V2SnookerRepositionState(PlayedMatch &match)
        : V2SnookerTurnState(match, Kind::Placing, Reposition, "Reposition") {}

protected:
    void Prepare() override;
    int NextState() override { return Gameplay; }
    // The cue ball still has to be placed, so the next player gets the same task, whatever the
    // judge says of a free ball.
    int NextStateAfterRunout() override { return Reposition; }
};

class V2SnookerFreeBallState : public V2SnookerTurnState {
public:
    explicit V2SnookerFreeBallState(PlayedMatch &match)
        : V2SnookerTurnState(match, Kind::Placing, FreeBall, "FreeBall") {}
    // Applies the chosen ball on every way out, including a turn that the clock ended.
    void Exit() override;

protected:
    void Prepare() override;
    // The choice is repeated as long as the judge's check still finds a free ball; otherwise the
    // same player goes on to shoot.
    int NextState() override { return Judge().CheckIfItsFreeBall() ? FreeBall : Gameplay; }
};

class V2SnookerGameplayState : public V2SnookerTurnState {
public:
    explicit V2SnookerGameplayState(PlayedMatch &match)
        : V2SnookerTurnState(match, Kind::Shot, Gameplay, "Gameplay") {}

protected:
    void Prepare() override;
    int NextState() override;
};

class V2SnookerGameoverState : public V2SnookerState {
public:
    explicit V2SnookerGameoverState(PlayedMatch &match)
        : V2SnookerState(match, Kind::Gameover, Gameover, "Gameover") {}
};

class V2SnookerGuiUpdateState : public V2SnookerState {
public:
    explicit V2SnookerGuiUpdateState(PlayedMatch &match);

protected:
    void Prepare() override;

private:
    void TurnPassed();
    void ScoreUpdated();
    void UpdateSnookerScore(bool leftPlayerTurn);
};

} // namespace UI
} // namespace Ordova
