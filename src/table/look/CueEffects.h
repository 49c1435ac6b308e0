#pragma once

namespace Ordova {
class CueStickModel;
struct CueDesign;

// Puts onto a cue what some have beyond their wood: a dragon's breath at the tip, an aura around the shaft,
// or a blade of light in its place.
void AddCueEffect(CueStickModel &cue, const CueDesign &design);

} // namespace Ordova
