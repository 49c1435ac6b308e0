/*
 * Makes up the cue's idle movements before aiming: one short swing, then a random number of longer
 * sweeps, each told whether to turn towards the secondary ball.
 */
#include "ai/PocketlessAgentBehaviour.h"
#include "engine/math/Random.h"

namespace Ordova {
using Engine::Random;

static AgentNoiseMove Swing(double delay) {
    return {.DelayBeforeAction = delay,
            .ActionTime = Random::Range(0.1, 0.4),
            .DirectRotate = true,
            .CueRotationOffset = Random::Range(2., 5.)};
}
static AgentNoiseMove Sweep(bool towardsSecondary) {
    return {.DelayBeforeAction = Random::Range(1., 2.),
            .ActionTime = Random::Range(0.5, 1.2),
            .RotateHelperToSecondaryBall = towardsSecondary};
}

std::vector<AgentNoiseMove> PocketlessAgentBehaviour::GenerateCaromNoiseMovement(CaromTableState shot) {
    const bool swaysAround = shot == CaromTableState::SpinShot || shot == CaromTableState::SnakeShot;
    std::vector<AgentNoiseMove> moves{Swing(Random::Range(0.3, 0.7))};
    const int sweeps = Random::Range(0, 4);
    // Spin and snake shots alternate: sweeps 0 and 2 go to the secondary ball, sweep 1 does not.
    // For the other shots sweep 2 is the one that doesn't, so it takes three sweeps to see it.
    for (int i = 0; i < sweeps; ++i) moves.push_back(Sweep(swaysAround ? i % 2 == 0 : i != 2));
    return moves;
}

std::vector<AgentNoiseMove> PocketlessAgentBehaviour::GenerateThreeCushionNoiseMovement() {
    std::vector<AgentNoiseMove> moves{Swing(Random::Range(1., 2.))};
    const int sweeps = Random::Range(1, 3);
    for (int i = 0; i < sweeps; ++i) moves.push_back(Sweep(true));
    return moves;
}

} // namespace Ordova
