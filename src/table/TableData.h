#pragma once
#include "engine/math/Curve.h"
#include "engine/physics/SphereSolver.h"
#include "table/TableGeometry.h"
#include <map>
#include <string>

namespace Ordova {

// How cushions answer spin; content/tables/common.txt says what each one goes by.
struct PhysicsCurves {
    Engine::Curve VelocitySpinRatio, NoSpinBounceAngles, StraightSpinBounceAngles, CounterSpinBounceAngles,
        SpinChangeByAngle, StraightSpinLossRatio, CounterSpinLossRatio, HorizontalRollingSkid;
};

struct TableFeel { // units and meanings as in content/tables/common.txt
    double Gravity = 0;
    double SlidingFriction = 0, RollingFriction = 0, PivotFriction = 0, ClothBounce = 0;
    double Drag = 0, AngularDrag = 0;
    double BallRestitution = 0, BallFriction = 0;
    double CushionRestitution = 0, CushionFriction = 0, JawRestitution = 0, JawFriction = 0;
    double LinerBounce = 0, MouthSlope = 0, RailSlope = 0;
    double SpinLoseMultiplier = 1;

    void ApplyTo(Engine::SphereSolver &solver) const; // gravity, and what happens between balls
};

// A piece of the table that reports as one, with the tag and layer of its scene object.
struct TablePart {
    const char *Name, *Tag;
    int Layer;
    Engine::StillGeometry Shape;
};

// Everything about a table that is a number, read from content/tables.
struct TableData {
    TableGeometry Geometry;
    TableFeel Feel;
    PhysicsCurves Curves;
    std::map<std::string, Engine::Vector3> Balls; // where each lies at the start, by object name
    std::vector<std::string> BallNames;           // in the order of the table, the cue ball first
    std::vector<std::string> Rack;                // those that touch, from the apex on
    double RackPlay = 0;                          // units that a hand misses their places by

    // Balls as a hand racks them: the same seed racks them alike on every device, and no two break alike.
    std::map<std::string, Engine::Vector3> RackByHand(uint64_t seed) const;
    static uint64_t RackSeed(const std::string &matchId); // for a match between two devices

    static const TableData &Of(GameType type); // read once
    static TableData Read(GameType type);

    // The cushions, the bed and the rails round it. What falls into a pocket or off the table comes to one of
    // the trigger boxes, whose Owner is the pocket's number, or 0 for the floor of the room.
    std::vector<TablePart> Parts() const;
    std::vector<Engine::TriggerBox> Triggers() const;
};

} // namespace Ordova
