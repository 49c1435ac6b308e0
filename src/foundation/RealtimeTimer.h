#pragma once
#include "foundation/VantikBehaviour.h"
#include <chrono>
#include <functional>
#include <optional>

namespace Ordova {

// Counts down to a moment on the label of its object, as "49:00:05": the hours go on past 24.
class RealtimeTimer : public VantikBehaviour {
public:
    using DateTime = std::chrono::system_clock::time_point;
    std::function<DateTime()> Now = std::chrono::system_clock::now;

    void UpdateTimer(DateTime expireTime); // does nothing while the label is empty
    void OnFrame() override;

private:
    std::optional<DateTime> mExpireTime;
    std::chrono::seconds mShown{-1};
};

} // namespace Ordova
