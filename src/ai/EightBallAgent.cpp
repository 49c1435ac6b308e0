/*
 * Rates tried shots by the rules of eight-ball, with extra care for the 8. Judge settles foul,
 * turn and gain, then asks BallsOnFor what the next player may hit on the table as the shot leaves
 * it. ComesTrue adds trials with a miss to either side to the general check. Both use MovesEight,
 * which compares a shot's outcome with the present table.
 */
#include "ai/EightBallAgent.h"
#include "match/V2VantikGameManager.h"
#include "table/V2PoolBall.h"
#include <algorithm>

namespace Ordova {
using OrdovaNetwork::EightBallType;
// What it counts to move the 8 too early, in defeats. It drops in 1 of 25 such shots; people fear it more.
constexpr double FearOfAccident = 0.2;

EightBallType EightBallAgent::TypeOf(int ball) const {
    return Match().Balls[ball]->Find<V2PoolBall>()->BallType;
}

PocketAgent::Verdict EightBallAgent::Judge(ShotOutcome &shot) const {
    const auto pots = [&](EightBallType type) {
        return std::ranges::any_of(shot.Pocketed, [&](int ball) { return TypeOf(ball) == type; });
    };
    Verdict verdict;
    verdict.IsFoul = IsPoolFoul(shot);
    if (pots(EightBallType::Ball_8)) { // the end of the match
        // The foul check comes first: without a first ball it is a foul, so TypeOf isn't asked
        // about ball -1.
        verdict.KeepsTurn = !verdict.IsFoul && TypeOf(shot.FirstBall) == EightBallType::Ball_8;
        verdict.IsFoul = !verdict.KeepsTurn;
        verdict.Gain = verdict.KeepsTurn ? GainOfVictory : GainOfDefeat;
        return verdict;
    }
    EightBallType group = mPlayer->PocketedBallType;
    // On an open table the first ball potted decides the group.
    if (group == EightBallType::None && !shot.Pocketed.empty()) group = TypeOf(shot.Pocketed.front());
    verdict.KeepsTurn = !verdict.IsFoul && pots(group);
    verdict.Gain = verdict.IsFoul ? GainOfFoul : verdict.KeepsTurn;
    if (MovesEight(shot)) verdict.Gain += FearOfAccident * GainOfDefeat;
    // The turn passes, so the balls on are those of the other group; an open table stays open.
    if (!verdict.KeepsTurn && group != EightBallType::None)
        group = group == EightBallType::Solids ? EightBallType::Stripes : EightBallType::Solids;
    verdict.Next = BallsOnFor(group, shot.Balls);
    return verdict;
}

Engine::RoutineOf<bool> EightBallAgent::ComesTrue(AgentShotStats shot) {
    const bool comesTrue = co_await PocketAgent::ComesTrue(shot);
    if (!comesTrue) co_return false;
    for (const int side : Sides) {
        const ShotOutcome missed =
            co_await Try(shot, ShotTrial::End::Rest, ShotTrial::Care::Quick, side * MissOf(shot));
        if (MovesEight(missed)) co_return false;
    }
    co_return true;
}

bool EightBallAgent::MovesEight(const ShotOutcome &shot) const {
    const BallPlaces before = Balls();
    // Starts behind the cue ball at 0. A potted 8 has no place any more and so counts as moved
    // too.
    for (size_t i = 1; i < before.size(); ++i)
        if (TypeOf(int(i)) == EightBallType::Ball_8) return !BallsOn()[i] && shot.Balls[i] != before[i];
    return false;
}

BallSet EightBallAgent::BallsOnFor(EightBallType group, const BallPlaces &balls) const {
    BallSet ofGroup, eight;
    for (size_t i = 1; i < balls.size(); ++i) {
        const EightBallType type = TypeOf(int(i));
        if (type == EightBallType::Ball_8)
            eight[i] = balls[i].has_value();
        else
            ofGroup[i] = balls[i] && (group == EightBallType::None || type == group);
    }
    // Once the group is cleared, the 8 is on; with an open table, it is everything but the 8.
    return ofGroup.any() ? ofGroup : eight;
}

} // namespace Ordova
