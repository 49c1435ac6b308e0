#include "season/SpinningReel.h"
#include "engine/core/World.h"
#include "engine/math/Math.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Tween.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace Ordova {
inline namespace UI {

static constexpr double Speed = 14, SpeedingUp = 0.25; // cells a second, seconds
static constexpr double Middle = 0.5;

Engine::ListView &SpinningReel::List() const {
    return *rectTransform<Engine::ListView>();
}
double SpinningReel::Way() const {
    return mTurns ? mEnd - List().Offset() : 0;
}

void SpinningReel::StandAt(int index) {
    mStood = mMiddle = index;
    List().ScrollTo(index, Middle, Middle);
    mEnd = List().Offset();
}

void SpinningReel::Spin() {
    mTurns = mSpins = true;
    mIsLongEnough = false;
    mGoal = -1;
    Engine::Tween::Run(
        *this, ShortestSpin,
        [this](double t) {
            List().Fling(Speed * List().RowLength * std::min(1., t * ShortestSpin / SpeedingUp));
        },
        [this] {
            mIsLongEnough = true;
            if (mGoal >= 0) SlowDown();
        },
        Engine::Ease::None);
}

void SpinningReel::StopAt(int index, std::function<void()> stopped) {
    mGoal = index;
    mStopped = std::move(stopped);
    if (mIsLongEnough) SlowDown();
}

// Comes to rest from the speed that it has. Cells fly by too quickly for anybody to see that some are left
// out.
void SpinningReel::SlowDown() {
    const double cells = std::floor(Speed * Stopping / 3); // a glide begins at three times its mean speed
    Engine::ListView &list = List();
    const double now = list.Offset(), cell = list.RowLength;
    mSpins = false;
    StandAt(std::exchange(mGoal, -1));
    const double part = (mEnd - now) / cell;
    list.SetOffset(mEnd - (cells + part - std::floor(part)) * cell);
    list.GlideTo(mEnd, Stopping, [this, stopped = std::exchange(mStopped, nullptr)] {
        mTurns = false;
        if (stopped) stopped();
    });
}

void SpinningReel::OnAfterFrame() {
    Engine::ListView &list = List();
    if (mSpins && mIsLongEnough) list.Fling(Speed * list.RowLength); // the answer is late
    const double cell = list.RowLength, seconds = World().RealFrameTime();
    const double speed = seconds > 0 ? std::abs(list.Offset() - mLastOffset) / seconds / cell : 0;
    mLastOffset = list.Offset();
    const double calm = 1 - Engine::Clamp01(speed / Speed * 3);
    if (Moved)
        for (const auto &row : list.Visible())
            if (row.Item)
                Moved(*row.Item, (row.Place + Middle) - (list.Offset() + list.WindowLength() / 2) / cell,
                      calm);
    const bool isNext = std::exchange(mMiddle, list.MiddleIndex()) != mMiddle;
    if (isNext && mTurns && Passed) Passed();
}

} // namespace UI
} // namespace Ordova
