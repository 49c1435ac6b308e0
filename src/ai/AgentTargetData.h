#pragma once
#include "engine/math/Math.h"

namespace Ordova {

// A way to play a ball towards a pocket: which ones, and where the cue ball must meet it.
struct AgentTargetData {
    int Ball = 0, Pocket = 0;               // indices
    Engine::Vector3 TargetPos{0};           // of the cue ball's centre when it touches the ball
    double ShotAngle = 0;                   // of the cut, degrees
    double CueToBall = 0, BallToPocket = 0; // units that they roll
    double Tolerance = 0;                   // degrees that the ball may stray from its line and still drop
    double Cost = 0;                        // lower is easier
    Engine::Vector3 DropPos{0};             // where the cue ball lies for it, or is to be put
    bool FollowsIntoPocket = false;         // the cue ball would, if nothing drew it back
    bool IsPocketable = false;              // else the ball is only met: something keeps it from dropping
};

} // namespace Ordova
