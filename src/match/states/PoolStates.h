#pragma once
#include "match/states/MatchState.h"

// Eight-ball and nine-ball. They differ only in what a foul is called and in what follows a break that
// doesn't count.
namespace Ordova {
inline namespace UI {

class PoolState : public MatchState {
public:
    enum StateType {
        Start = 0,
        BreakReposition = 1, // the cue ball is placed for the break
        Break = 2,
        Gameplay = 3,
        FaulReposition = 4, // ball in hand anywhere
        Gameover = 5,
        GuiUpdate = 6
    };

protected:
    using MatchState::MatchState;
    bool IsEightBall() const { return mMatch.TheGameType == GameType::EightBall; }
    bool IsBreak() const { return ID() == BreakReposition || ID() == Break; }
    // Eight-ball waits for somebody to break; in nine-ball the next player has ball in hand at once.
    int NextStateAfterRunout() override;
    std::string NextPlayerGetsByClock() const override;
};

using V2EightBallState = PoolState;
using V2NineBallState = PoolState;

class PoolStartState : public PoolState {
public:
    explicit PoolStartState(PlayedMatch &match) : PoolState(match, Kind::Start, Start, "Start") {}

protected:
    int NextState() override { return BreakReposition; }
};

class PoolBreakRepositionState : public PoolState {
public:
    explicit PoolBreakRepositionState(PlayedMatch &match)
        : PoolState(match, Kind::Placing, BreakReposition, "BreakReposition") {}

protected:
    void Prepare() override; // who never played before breaks from the cue ball's own spot
    int NextState() override { return Break; }
};

class PoolGameplayState : public PoolState {
public:
    explicit PoolGameplayState(PlayedMatch &match) : PoolState(match, Kind::Shot, Gameplay, "Gameplay") {}

protected:
    using PoolState::PoolState;
    int NextState() override;
};

class PoolBreakState : public PoolGameplayState {
public:
    explicit PoolBreakState(PlayedMatch &match) : PoolGameplayState(match, Kind::Shot, Break, "Break") {}

protected:
    void Prepare() override;
};

class PoolFaulRepositionState : public PoolState {
public:
    explicit PoolFaulRepositionState(PlayedMatch &match)
        : PoolState(match, Kind::Placing, FaulReposition, "FaulReposition") {}

protected:
    void Prepare() override;
    int NextState() override { return Gameplay; }
};

class PoolGameoverState : public PoolState {
public:
    explicit PoolGameoverState(PlayedMatch &match) : PoolState(match, Kind::Gameover, Gameover, "Gameover") {}
};

class PoolGuiUpdateState : public PoolState {
public:
    explicit PoolGuiUpdateState(PlayedMatch &match)
        : PoolState(match, Kind::GuiUpdate, GuiUpdate, "GuiUpdate") {}

protected:
    void Prepare() override;
};

} // namespace UI
} // namespace Ordova
