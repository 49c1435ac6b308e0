#pragma once
#include "engine/math/Math.h"
#include "foundation/MatchKinds.h"
#include <map>
#include <vector>

namespace Ordova {

// A shot that the first lesson lays out: easy, once the cue points where it should.
struct TutorialShot {
    std::map<int, Engine::Vector2> Balls; // all that are on the table, by id: x and z, units
    double TargetAngle = 0;               // where the cue has to point: its yaw, degrees
    double Tolerance = 0;

    Engine::Vector3 PlaceOf(int ball, double radius) const {
        return {Balls.at(ball).x, radius, Balls.at(ball).y};
    }
    // Where the cue ball will meet the first ball.
    Engine::Vector3 MeetingPlace(double radius) const;

    static const std::vector<TutorialShot> &Of(GameType type); // one after the other
};

} // namespace Ordova
