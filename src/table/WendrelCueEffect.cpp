#include "table/WendrelCueEffect.h"
#include "engine/render/ParticleSystem.h"

namespace Ordova {
inline namespace UI {

void WendrelCueEffect::OnFrame() {
    if (!mMatch) return;
    const bool own = IsOwnTurn();
    const double source = own ? CueDistance() : OpponentPower();
    if (source == mLastDistance) return;
    mLastDistance = source;
    Aura->EmissionRate = own ? source - 1 : source * 7 + 1;
}

} // namespace UI
} // namespace Ordova
