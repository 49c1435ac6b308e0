/*
 * Writes the time left on a label, but only when the shown second changes.
 */
#include "foundation/RealtimeTimer.h"
#include "engine/ui/Text.h"
#include "foundation/FormatText.h"

namespace Ordova {

void RealtimeTimer::UpdateTimer(DateTime expireTime) {
    if (rectTransform<Engine::Text>()->Shown().empty()) return;
    mExpireTime = expireTime;
    // The time left is never negative, so OnFrame is sure to write.
    mShown = std::chrono::seconds(-1);
    OnFrame();
}

void RealtimeTimer::OnFrame() {
    using namespace std::chrono;
    if (!mExpireTime) return;
    // Rounded up: 0.2 s still shows 1, and a past moment shows 0.
    const seconds left = std::max(ceil<seconds>(*mExpireTime - Now()), 0s);
    if (left == std::exchange(mShown, left)) return;
    rectTransform<Engine::Text>()->SetText(
        FormatText("{0:00}:{1:00}:{2:00}", left / 1h, left % 1h / 1min, left % 1min / 1s));
}

} // namespace Ordova
