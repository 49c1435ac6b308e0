#include "table/DragonCueEffect.h"
#include "engine/render/ParticleSystem.h"

namespace Ordova {
inline namespace UI {

void DragonCueEffect::OnFrame() {
    if (!mMatch) return;
    FireBreath->StartColor.a = IsOwnTurn() ? (CueDistance() - 2) / 6 : OpponentPower();
}

} // namespace UI
} // namespace Ordova
