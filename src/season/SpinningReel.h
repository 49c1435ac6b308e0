#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>

namespace Engine {
class ListView;
}

namespace Ordova {
inline namespace UI {

// Turns an endless list that runs sideways, while the backend draws what it stops at. Sits on the list's
// object, whose cells follow each other without a gap.
//
//     reel.Spin();
//     Post(..., [this](const auto &answer) { answer.Succeeded() ? reel.StopAt(index, won) :
//     reel.TurnBack(tell); });
class SpinningReel : public VantikBehaviour {
public:
    static constexpr double ShortestSpin = 1, Stopping = 1; // seconds

    // After each move, for each cell in sight: how many cells it is right of the middle, and how calm the
    // reel is (0 at full speed .. 1 at rest).
    std::function<void(Engine::Widget &cell, double place, double calm)> Moved;
    std::function<void()> Passed; // while it turns: another cell has come to the middle

    void StandAt(int index); // at once
    void Spin();
    // The cell to stop at. May come at any time; `stopped` is called when it stands in the middle, also if
    // the screen was left meanwhile.
    void StopAt(int index, std::function<void()> stopped);
    void TurnBack(std::function<void()> stopped) { StopAt(mStood, std::move(stopped)); } // nothing was drawn
    double Way() const; // units until it stands where it will stand: how far balls still roll

    void OnAfterFrame() override;

private:
    Engine::ListView &List() const;
    void SlowDown();

    bool mTurns = false; // until it stands
    bool mSpins = false, mIsLongEnough = false;
    int mGoal = -1; // none yet
    int mStood = 0, mMiddle = 0;
    double mEnd = 0; // offset at which it will stand
    double mLastOffset = 0;
    std::function<void()> mStopped;
};

} // namespace UI
} // namespace Ordova
