#pragma once
#include "engine/math/Math.h"
#include <vector>

namespace Engine {

// How a surface answers a sphere that strikes it.
struct Surface {
    double Restitution = 0; // share of the closing speed that comes back
    double Friction = 0;
};

// What spheres meet and never move. Places are in the simulation's space; Owner is for whoever made a piece
// and comes back with every touch.

struct Wall { // an upright face, free on the side of its normal, with a sharp upper edge
    Vector3 Start{0}, Along{1, 0, 0}, Normal{0, 0, 1}; // directions are horizontal and of length 1
    double Length = 0, Top = 0;
    Surface Material;
    int Owner = -1;
};
struct Post { // an upright round end between two walls
    Vector3 Centre{0};
    double Radius = 0, Top = 0;
    Surface Material;
    int Owner = -1;
};
struct Floor { // a level rectangle to roll on
    double MinX = 0, MaxX = 0, MinZ = 0, MaxZ = 0, Height = 0;
    double Bounce = 0; // restitution of what falls on it
    double SlidingFriction = 0, RollingFriction = 0, PivotFriction = 0;
    Vector3 Slope{0}; // acceleration of whatever lies on it; friction may hold against it
    int Owner = -1;
};
struct Hole {                        // an opening in a floor, at the end of a mouth that slopes towards it
    Vector3 Centre{0}, Out{1, 0, 0}; // at the floor's height; Out: horizontal, from the mouth to the back
    double Radius = 0;               // a sphere whose centre is this near finds no floor
    double MouthLength = 0;          // from the opening of the mouth to Centre
    double MouthWidth = 0;
    double Top = 0;    // the back ends at this height; what flies higher passes over it
    double Slope = 0;  // acceleration into the hole, anywhere in the mouth; friction may hold against it
    double Bounce = 0; // restitution of the back
};
struct TriggerBox { // notices spheres whose centres come in
    Vector3 Min{0}, Max{0};
    int Owner = -1;
};

struct StillGeometry {
    std::vector<Wall> Walls;
    std::vector<Post> Posts;
    std::vector<Floor> Floors;
    std::vector<Hole> Holes;
    std::vector<TriggerBox> Triggers;
};

} // namespace Engine
