#pragma once
#include "engine/core/Event.h"

namespace Ordova {

// The clock of one player's turns. Whoever owns it passes on real time, so that it doesn't follow the game's.
class V2TurnTimer {
public:
    static constexpr double WarningTimeMultiplier = 0.2; // of a turn's length

    Engine::Event<> OnTimerExpired;
    Engine::Event<> OnTimerAboutToExpire; // once a turn
    Engine::Event<int> OnTick;            // each frame after the warning: whole seconds left

    void InitTimer(double maxTime);        // seconds of a turn
    void StartTimer(double extraTime = 0); // which the warning doesn't wait for
    void StopTimer();
    void PauseTimer() { mPaused = true; }
    void ResumeTimer() { mPaused = false; }
    void Update(double seconds);

    bool HasTime() const { return mIsStarted && mTime > 0; }
    double TimeLeft() const { return mTime; }
    double Fill() const { return mExtendedMaxTime > 0 ? mTime / mExtendedMaxTime : 0; } // 1: the whole turn

private:
    double mMaxTime = 0, mExtendedMaxTime = 0, mTime = 0, mAboutToExpire = 0;
    bool mIsStarted = false, mPaused = false, mIsAboutToExpireSent = false;
};

} // namespace Ordova
