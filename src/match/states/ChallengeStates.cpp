/*
 * Hides the balls at the start, then announces each turn until the task is done and updates its
 * step.
 */
#include "match/states/ChallengeStates.h"
#include "match/TableTask.h"

namespace Ordova {
inline namespace UI {

void ChallengeStartState::Prepare() {
    mMatch.Task->HideBalls();
}
void ChallengePlayState::Prepare() {
    if (!mMatch.Task->IsDone()) Screen().NotifyPracticeTurnStart();
    mMatch.Task->UpdateStepState();
}

} // namespace UI
} // namespace Ordova
