#pragma once

namespace Ordova {

// A turn of the cue that doesn't lead to the aim yet, as people make them.
struct AgentNoiseMove {
    double CueRotationOffset = 0; // where it leads: degrees beside the aim
    double ActionTime = 0;        // seconds
    double DelayBeforeAction = 0; // seconds
};

} // namespace Ordova
