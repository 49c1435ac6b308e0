#pragma once
#include "foundation/MatchKinds.h"

namespace Ordova {
class StepTable;
inline namespace UI {
struct ChallengeStepData;

// The table of a step, with the balls as they will lie there.
void ShowStep(StepTable &table, const ChallengeStepData &step, GameType game);

} // namespace UI
} // namespace Ordova
