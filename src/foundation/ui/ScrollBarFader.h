#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Shows the bar of a scroll view while it moves, and fades it out afterwards. Sits on the scroll view.
class ScrollBarFader : public VantikBehaviour {
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    static constexpr double FirstDelay = 5, Delay = 0.2; // seconds after the last move; long at a first nudge
    static constexpr double TotalDuration = 1;           // of fading
    static constexpr int Nudges = 2;

    int mMoves = 0; // since it faded last
    double mLastMove = 0;
    bool mRuns = false;
};

} // namespace UI
} // namespace Ordova
