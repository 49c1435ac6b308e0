#pragma once

namespace Ordova {
class PlayedMatch;

// Fills the match's state machine for its discipline and kind. The players and the judge must be there.
void AddMatchStates(PlayedMatch &match);
} // namespace Ordova
