#pragma once
#include "match/states/MatchState.h"

// Carom and three-cushion. There is no ball in hand: after a foul the other player shoots, from a new layout
// if a ball left the table.
namespace Ordova {
inline namespace UI {

class V2CaromState : public MatchState {
public:
    enum StateType { Start = 0, Break = 1, Gameplay = 2, Gameover = 3, GuiUpdate = 4 };

protected:
    using MatchState::MatchState;
    std::string ScoreToWin() const;
};

class V2CaromStartState : public V2CaromState {
public:
    explicit V2CaromStartState(PlayedMatch &match) : V2CaromState(match, Kind::Start, Start, "Start") {}

protected:
    void Prepare() override;
    int NextState() override { return Break; }
};

class V2CaromGameplayState : public V2CaromState {
public:
    explicit V2CaromGameplayState(PlayedMatch &match)
        : V2CaromState(match, Kind::Shot, Gameplay, "Gameplay") {}

protected:
    using V2CaromState::V2CaromState;
    void Prepare() override;
    int NextState() override;
    int NextStateAfterRunout() override { return Gameplay; }
};

class V2CaromBreakState : public V2CaromGameplayState {
public:
    explicit V2CaromBreakState(PlayedMatch &match)
        : V2CaromGameplayState(match, Kind::Shot, Break, "Break") {}

protected:
    void Prepare() override;

private:
    bool mFirstBreak = true; // the start state has announced it
};

class V2CaromGameoverState : public V2CaromState {
public:
    explicit V2CaromGameoverState(PlayedMatch &match)
        : V2CaromState(match, Kind::Gameover, Gameover, "Gameover") {}
};

class V2CaromGuiUpdateState : public V2CaromState {
public:
    explicit V2CaromGuiUpdateState(PlayedMatch &match);

protected:
    void Prepare() override;

private:
    void ScoreUpdated();
    void TurnPassed();
    void UpdateCaromScore(bool leftPlayerTurn);
};

} // namespace UI
} // namespace Ordova
