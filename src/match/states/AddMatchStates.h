#pragma once

namespace Ordova {
class PlayedMatch;

// Gives the match the judge of its discipline, if its kind has one. Players and balls must be there.
void AddMatchRules(PlayedMatch &match);

// Fills its state machine for discipline and kind. The judge must be there, too.
void AddMatchStates(PlayedMatch &match);
} // namespace Ordova
