#pragma once
#include "protocol/live/ShotRecords.h"

namespace Ordova {

// What a shot does to a cue ball: an impulse on its centre and a torque, which depends on where the cue meets
// the ball.
struct CueStroke {
    static constexpr double VerticalUpTorque = 0.1, VerticalDownTorque = 0.3, HorizontalTorque = 0.25;
    double HorizontalTorqueMultiplier = 0.91; // side spin
    double VerticalUpTorqueMultiplier = 2.43; // follow
    double MostDraw = 0.5; // ball radii below the middle, 1.25 of natural roll: lower down a tip slips off
    double maxAngularVelo = 500; // radians a second

    struct Impulses {
        Engine::Vector3 Force{0}, Torque{0};
    };
    Impulses Of(const OrdovaNetwork::HitBallData &shot, double ballRadius) const;
};

} // namespace Ordova
