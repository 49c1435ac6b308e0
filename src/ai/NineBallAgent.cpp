/*
 * Rates a shot by the rules of nine-ball: a pot without a foul keeps the turn, and one of the 9
 * wins. The lowest number left is the only ball on next, whoever plays.
 */
#include "ai/NineBallAgent.h"
#include "match/V2VantikGameManager.h"
#include "table/V2PoolBall.h"
#include <algorithm>

namespace Ordova {

PocketAgent::Verdict NineBallAgent::Judge(ShotOutcome &shot) const {
    const auto number = [this](int ball) { return Match().Balls[ball]->Find<V2PoolBall>()->BallNumber; };
    Verdict verdict;
    verdict.IsFoul = IsPoolFoul(shot);
    verdict.KeepsTurn = !verdict.IsFoul && !shot.Pocketed.empty();
    const bool wins = std::ranges::any_of(shot.Pocketed, [&](int ball) { return number(ball) == 9; });
    verdict.Gain = verdict.IsFoul ? GainOfFoul : wins ? GainOfVictory : verdict.KeepsTurn;
    // Index 0 is the cue ball's and can therefore stand for none.
    int lowest = 0;
    for (size_t i = 1; i < shot.Balls.size(); ++i)
        if (shot.Balls[i] && (lowest == 0 || number(int(i)) < number(lowest))) lowest = int(i);
    if (lowest > 0) verdict.Next.set(lowest);
    return verdict;
}

} // namespace Ordova
