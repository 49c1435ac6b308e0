#include "backend/V2ItemStatData.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

void V2ItemStatData::UpdateValues(int rawPower, int rawSpin, int rawHelper, int rawTime) {
    Power = GetStatCount(rawPower);
    Spin = GetStatCount(rawSpin);
    Helper = GetStatCount(rawHelper);
    Time = GetStatCount(rawTime);
}

int V2ItemStatData::GetStatCount(int raw) {
    return std::clamp(raw / 10, 0, MaxStatCount);
}

int V2ItemStatData::GetExtraTime(int statCount) {
    return std::clamp(statCount, 0, MaxStatCount);
}

} // namespace UI
} // namespace Ordova
