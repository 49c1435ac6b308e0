#include "foundation/ui/LayoutGroupScroller.h"
#include <utility>

namespace Ordova {
inline namespace UI {

static constexpr double EaseTime = 0.1; // seconds

void LayoutGroupScroller::Initialize(std::vector<Engine::Ref<Engine::Widget>> items) {
    mItems = std::move(items);
    mCurrentId = -1;
}

void LayoutGroupScroller::ScrollTo(int itemIndex, bool fast) {
    if (std::exchange(mCurrentId, itemIndex) == itemIndex) return;
    ScrollRect->RebuildLayout();
    const Engine::Rect &item = mItems[itemIndex]->Bounds();
    const double start = ScrollRect->Across ? item.X : item.Y,
                 length = ScrollRect->Across ? item.Width : item.Height;
    const double target = start + length < ScrollRect->WindowLength() ? 0 : start;
    if (fast)
        ScrollRect->SetOffset(target);
    else
        ScrollRect->GlideTo(target, EaseTime);
}

} // namespace UI
} // namespace Ordova
