#pragma once
#include "ai/AgentNoiseMove.h"
#include <vector>

namespace Ordova {

enum class CaromTableState { // how a carom is to be made
    SimpleTriangle = 0,      // off one ball straight into the next
    ReflectionShot = 1,      // with a cushion in between, perhaps
    SpinShot = 2,            // a full contact, and spin that draws the cue ball to the second one
    SnakeShot = 3            // the nearest miss, bent by side spin
};

// What one who poses as a person does with the cue before aiming. Each call draws anew.
struct PocketlessAgentBehaviour {
    static std::vector<AgentNoiseMove> GenerateCaromNoiseMovement(CaromTableState shot);
    static std::vector<AgentNoiseMove> GenerateThreeCushionNoiseMovement();
};

} // namespace Ordova
