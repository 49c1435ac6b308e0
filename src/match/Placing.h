#pragma once
#include "match/Forward.h"

namespace Ordova {

// Gives the table of a match what it takes to place balls by hand there: in practice, with the cue ball in
// hand, and with a free ball. Once, when the table stands.
void AddPlacing(V2VantikGameManager &match);

} // namespace Ordova
