#include "ai/EightBallAgent.h"
#include "match/V2VantikGameManager.h"
#include "table/V2PoolBall.h"
#include <algorithm>

namespace Ordova {
using OrdovaNetwork::EightBallType;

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
        verdict.KeepsTurn = !verdict.IsFoul && TypeOf(shot.FirstBall) == EightBallType::Ball_8;
        verdict.IsFoul = !verdict.KeepsTurn;
        verdict.Gain = verdict.KeepsTurn ? GainOfVictory : GainOfDefeat;
        return verdict;
    }
    EightBallType group = mPlayer->PocketedBallType;
    if (group == EightBallType::None && !shot.Pocketed.empty()) group = TypeOf(shot.Pocketed.front());
    verdict.KeepsTurn = !verdict.IsFoul && pots(group);
    verdict.Gain = verdict.IsFoul ? GainOfFoul : verdict.KeepsTurn;
    if (!verdict.KeepsTurn && group != EightBallType::None)
        group = group == EightBallType::Solids ? EightBallType::Stripes : EightBallType::Solids;
    verdict.Next = BallsOnFor(group, shot.Balls);
    return verdict;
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
    return ofGroup.any() ? ofGroup : eight;
}

} // namespace Ordova
