#pragma once
#include "engine/math/Math.h"
#include "foundation/MatchKinds.h"

namespace Ordova {

// Where on the cloth a player may put the cue ball that he has in hand. Places are those of its middle, on
// the simulated table.
class PlacingArea {
public:
    enum class Kind {
        Anywhere,
        Head, // behind the line that pool is broken from
        D     // the half circle behind snooker's baulk line
    };
    struct Bounds {
        Engine::Vector2 Min{0}, Max{0}; // x and z
    };

    PlacingArea() = default;
    PlacingArea(GameType game, Kind kind);

    Kind Is() const { return mKind; }
    Bounds Around() const { return mBounds; }
    Engine::Vector3 Start() const { return mStart; } // a good place to begin from
    // Moves the place into the area. False: it was more than a ball's radius away.
    bool Confine(Engine::Vector3 &place) const;
    bool Holds(Engine::Vector3 place) const;

private:
    Kind mKind = Kind::Anywhere;
    Bounds mBounds;
    Engine::Vector3 mStart{0}; // of the D: the middle of its straight side
    double mBallRadius = 0, mRadiusOfD = 0;
};

} // namespace Ordova
