/*
 * Starts each practice turn and enables the cue itself, since the base class does so only for
 * shots; in snooker the judge closes the turn before play repeats.
 */
#include "match/states/PracticeStates.h"
#include "match/rules/SnookerRules.h"

namespace Ordova {
inline namespace UI {

void V2PracticePlayState::Prepare() {
    if (IsPocketless(mMatch.TheGameType)) {
        mMatch.DisableBallTrace();
        mMatch.EnableBallTrace();
    }
    mMatch.EnableCue();
    Screen().NotifyPracticeTurnStart();
}

int V2PracticePlayState::NextState() {
    if (mMatch.SnookerJudge) mMatch.SnookerJudge->EndTurnPractice();
    return Play;
}

} // namespace UI
} // namespace Ordova
