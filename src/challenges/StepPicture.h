#pragma once
#include "foundation/MatchKinds.h"

namespace Ordova {
class StepTable;
inline namespace UI {
struct ChallengeStepData;

// The table of a step, with the balls as they will lie there; larger still on a small card.
void ShowStep(StepTable &table, const ChallengeStepData &step, GameType game, bool isSmall);

} // namespace UI
} // namespace Ordova
