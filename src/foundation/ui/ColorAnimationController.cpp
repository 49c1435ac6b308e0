#include "foundation/ui/ColorAnimationController.h"
#include "engine/core/World.h"
#include <cmath>

namespace Ordova {
inline namespace UI {

void ColorAnimationController::SetColorAnimation(bool enabled) {
    mRuns = enabled;
    mTimePassed = 0;
    if (Paint) Paint(FromColor);
}
void ColorAnimationController::OnFrame() {
    if (!mRuns || !Paint || TotalTime <= 0) return;
    mTimePassed = std::fmod(mTimePassed + World().FrameTime(), 2 * TotalTime);
    const double share = mTimePassed / TotalTime;
    Paint(Engine::Lerp(FromColor, ToColor, share <= 1 ? share : 2 - share));
}

} // namespace UI
} // namespace Ordova
