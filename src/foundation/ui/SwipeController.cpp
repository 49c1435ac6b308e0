#include "foundation/ui/SwipeController.h"
#include "engine/ui/Widget.h"
#include "foundation/CrossPlatformInput.h"

namespace Ordova {
inline namespace UI {

void SwipeController::SetActions(Action leftSwipe, Action rightSwipe, Action upSwipe, Action downSwipe) {
    mLeftSwipe = std::move(leftSwipe);
    mRightSwipe = std::move(rightSwipe);
    mUpSwipe = std::move(upSwipe);
    mDownSwipe = std::move(downSwipe);
}

void SwipeController::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    Engine::WidgetEvents &events = rectTransform()->Events();
    events.Entered.Add(self, [this](auto &) { // not Down, which a button inside would keep for itself
        ++mPointers;
        mIsSwipeActive = true;
    });
    events.Exited.Add(self, [this](auto &) { --mPointers; });
}

void SwipeController::OnFrame() {
    if (!mIsSwipeActive) return;
    if (mPointers <= 0) mIsSwipeActive = false; // a flick may end in the frame that makes it one
    const SwipeType swipe = CrossPlatformInput::GetSwipeDirection();
    if (swipe == SwipeType::None) return;
    mIsSwipeActive = false;
    const Action action = swipe == SwipeType::Up     ? mUpSwipe
                          : swipe == SwipeType::Down ? mDownSwipe
                          : swipe == SwipeType::Left ? mLeftSwipe
                                                     : mRightSwipe;
    if (action) action();
}

} // namespace UI
} // namespace Ordova
