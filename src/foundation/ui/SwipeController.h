#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>

namespace Ordova {
inline namespace UI {

// Turns a swipe that begins on its widget into one of four actions. One swipe a touch.
class SwipeController : public VantikBehaviour {
public:
    using Action = std::function<void()>;
    void SetActions(Action leftSwipe, Action rightSwipe, Action upSwipe, Action downSwipe); // empty: none

    void OnCreate() override;
    void OnFrame() override;

private:
    Action mUpSwipe, mDownSwipe, mLeftSwipe, mRightSwipe;
    bool mIsSwipeActive = false;
    int mPointers = 0; // on it: fingers, and a mouse that hovers
};

} // namespace UI
} // namespace Ordova
