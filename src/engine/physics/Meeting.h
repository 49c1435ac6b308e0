#pragma once
#include "engine/physics/StillGeometry.h"

namespace Engine {

// The first meeting of a moving sphere with something, in closed form. Times are in the unit of the velocity;
// with a velocity of length 1 they are distances.
struct Meeting {
    double Time;       // begin with the longest time of interest
    Vector3 Normal{0}; // from what is met to the sphere
};
constexpr double Never = 1e30;

// When a point that moves from this offset comes as near as this to the origin. Never, if it moves away or
// doesn't get there within the time of interest; 0 if it is nearer already.
inline double TimeToReach(Vector3 offset, Vector3 velocity, double distance, double within) {
    const double way = glm::dot(offset, velocity);
    if (way > -1e-9) return Never;
    const double gap = glm::dot(offset, offset) - distance * distance;
    if (gap <= 0) return 0;
    if (gap > -2 * way * within) return Never; // too far: spares the root, nearly always
    const double discriminant = way * way - glm::dot(velocity, velocity) * gap;
    return discriminant <= 0 ? Never : gap / (std::sqrt(discriminant) - way);
}

// These answer whether the meeting is earlier than the one that is known, and then replace it.
bool MeetWall(const Wall &wall, Vector3 centre, Vector3 velocity, double radius, Meeting &first);
bool MeetPost(const Post &post, Vector3 centre, Vector3 velocity, double radius, Meeting &first);

} // namespace Engine
