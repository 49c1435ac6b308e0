#pragma once

namespace Ordova {
inline namespace UI {

// One state of a match, such as a shot or the placing of the cue ball. States decide what follows what; the
// state machine only runs them.
class V2IState {
public:
    virtual ~V2IState() = default;
    virtual int ID() const = 0;
    virtual void Enter() = 0;
    virtual void Update() = 0; // each frame; may change the state
    virtual void Exit() = 0;
    virtual void Proceed() = 0; // the shot or placement is done and both devices agree on the table
    virtual bool IsPlacement() const { return false; } // of the cue ball, or of a free ball
    virtual void NotifyTurnTimerRunout(int turnNumber) = 0;
    virtual void NotifyTurnSkipped(int turnNumber) = 0;
    virtual void NotifyTurnChanged(bool isMyTurn, bool isHotseat) = 0;
};

} // namespace UI
} // namespace Ordova
