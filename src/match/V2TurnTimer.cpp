#include "match/V2TurnTimer.h"

namespace Ordova {

void V2TurnTimer::InitTimer(double maxTime) {
    mMaxTime = mExtendedMaxTime = mTime = maxTime;
    mAboutToExpire = maxTime * WarningTimeMultiplier;
}

void V2TurnTimer::StartTimer(double extraTime) {
    mExtendedMaxTime = mTime = mMaxTime + extraTime;
    mIsStarted = true;
    mIsAboutToExpireSent = mPaused = false;
}

void V2TurnTimer::StopTimer() {
    mTime = 0;
    mIsStarted = mPaused = false;
}

void V2TurnTimer::Update(double seconds) {
    if (!mIsStarted || mPaused) return;
    mTime -= seconds;
    if (mTime < 0) {
        StopTimer();
        OnTimerExpired(); // may start the next turn
    } else if (mTime >= mAboutToExpire) {
        return;
    } else if (mIsAboutToExpireSent) {
        OnTick(int(mTime));
    } else {
        mIsAboutToExpireSent = true;
        OnTimerAboutToExpire();
    }
}

} // namespace Ordova
