#pragma once

namespace Ordova {

// What a discipline, and the kind of opponent, set for an agent.
struct VantikAgentStats {
    double CueRotationSpeed = 0.9;               // turns of the cue to an aim, a second
    double ActionDelayInterval[2] = {0.25, 0.5}; // seconds of one pause: at least, at most
    static constexpr double PowerSteps = 32;     // in the cue's full power
    int PowerInterval[2] = {12, 16};             // of a shot, in such steps
};

} // namespace Ordova
