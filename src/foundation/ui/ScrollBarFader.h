#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Shows the bar of a scroll view while it moves, and when it opens or has become longer or shorter; fades it
// out afterwards. Sits on the scroll view.
class ScrollBarFader : public VantikBehaviour {
public:
    void OnCreate() override;
    void OnEnable() override { mLength = 0; }
    void OnFrame() override;

private:
    static constexpr double FirstDelay = 5, Delay = 0.2; // seconds after the last move; long at a first nudge
    static constexpr double TotalDuration = 1;           // of fading
    static constexpr int Nudges = 2;

    void OnScrollValueChanged();

    int mMoves = 0; // since it faded last
    double mLastMove = 0, mLength = 0;
    bool mRuns = false;
};

// A scroll view or list that has one.
template <class View>
class WithFadingBar : public View {
public:
    void OnCreate() override {
        View::OnCreate();
        this->Object().template Add<ScrollBarFader>();
    }
};

} // namespace UI
} // namespace Ordova
