#pragma once

namespace Ordova {

// A turn of the cue that doesn't lead to the aim yet, as people make them.
struct AgentNoiseMove {
    double DelayBeforeAction = 0; // seconds
    double ActionTime = 0;        // seconds
    bool DirectRotate = false;    // a swing to near the aim; else a slow sweep
    double CueRotationOffset = 0; // of a swing: how far beside the aim it ends, in small steps
    bool RotateHelperToSecondaryBall =
        true; // of a sweep: the drawn way of the cue ball nears the second ball
};

} // namespace Ordova
