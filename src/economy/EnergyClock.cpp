#include "economy/EnergyClock.h"
#include "backend/WebApiConnection.h"
#include "protocol/UserData.h"
#include <utility>

namespace Ordova {
using namespace std::chrono;

EnergyClock::Time EnergyClock::GetNextHalfOrExactTime(Time now) {
    constexpr minutes half(30);
    return Time(duration_cast<Time::duration>((now.time_since_epoch() / half + 1) * half));
}
EnergyClock::Time EnergyClock::Now() const {
    return Connection->PlayerData->Now();
}
seconds EnergyClock::TimeLeft() const {
    return ceil<seconds>(GetNextHalfOrExactTime(Now()) - Now());
}

void EnergyClock::OnStart() {
    mRefillTime = GetNextHalfOrExactTime(Now());
}
void EnergyClock::OnFrame() {
    const Time next = GetNextHalfOrExactTime(Now());
    const Time awaited = std::exchange(mRefillTime, next);
    if (next <= awaited || WebApiConnection::IsOfflineModeEnabled) return; // back when a clock was put right
    Connection->UpdateUserEnergy(Connection->PlayerData->UserData->EnergyCount + 1); // capacity at most
    auto &requests = World().Get<RequestPipeline>();
    if (requests.IsWaiting()) requests.OnDoubt(); // an answer from before the half hour would take it back
}

} // namespace Ordova
