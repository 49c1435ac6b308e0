#include "ai/EightBallAgent.h"
#include "match/V2VantikGameManager.h"
#include "table/V2PoolBall.h"
#include <algorithm>

namespace Ordova {
using OrdovaNetwork::EightBallType;

PocketAgent::Verdict EightBallAgent::Judge(ShotOutcome &shot) const {
    const auto type = [this](int ball) { return Match().Balls[ball]->Find<V2PoolBall>()->BallType; };
    EightBallType group = mPlayer->PocketedBallType;
    const bool isOpen = group == EightBallType::None;
    const auto object =
        std::ranges::find_if(shot.Pocketed, [&](int b) { return type(b) != EightBallType::Ball_8; });
    if (isOpen && object != shot.Pocketed.end()) group = type(*object);

    Verdict verdict;
    verdict.IsFoul = IsPoolFoul(shot);
    const bool eight =
        std::ranges::any_of(shot.Pocketed, [&](int b) { return type(b) == EightBallType::Ball_8; });
    if (eight) { // the end of the match
        const bool wins = !verdict.IsFoul && type(shot.FirstBall) == EightBallType::Ball_8;
        verdict.Gain = wins ? 3 : -10;
        verdict.KeepsTurn = wins;
        verdict.IsFoul = !wins;
        return verdict;
    }
    verdict.KeepsTurn =
        !verdict.IsFoul && std::ranges::any_of(shot.Pocketed, [&](int b) { return type(b) == group; });
    verdict.Gain = verdict.KeepsTurn;

    const EightBallType his = group == EightBallType::None     ? group
                              : group == EightBallType::Solids ? EightBallType::Stripes
                                                               : EightBallType::Solids;
    const EightBallType next = verdict.KeepsTurn ? group : his;
    for (int pass = 0; pass < 2 && verdict.Next.none(); ++pass) // who has no ball left plays the 8
        for (size_t i = 1; i < shot.Balls.size(); ++i) {
            const EightBallType one = type(int(i));
            const bool on =
                pass == 1 ? one == EightBallType::Ball_8
                          : one != EightBallType::Ball_8 && (next == EightBallType::None || one == next);
            verdict.Next[i] = on && shot.Balls[i];
        }
    return verdict;
}

} // namespace Ordova
