/*
 * Finds when a moving sphere first touches a wall or a post, by treating it as a point that
 * travels towards something widened by its radius. Each function tries the upright face first and
 * then the upper edge or rounded top. The caller's Meeting holds the bound to beat in its Time, so
 * calls over many pieces leave the earliest meeting in it.
 */
#include "engine/physics/Meeting.h"
#include <algorithm>

namespace Engine {
static constexpr double Approaching = -1e-9; // slower than this counts as not moving towards

static bool Take(Meeting &first, double time, Vector3 offset) {
    first = {time, offset / Length(offset)};
    return true;
}

bool MeetWall(const Wall &wall, Vector3 centre, Vector3 velocity, double radius, Meeting &first) {
    const Vector3 from = centre - wall.Start;
    const double distance = glm::dot(from, wall.Normal), speed = -glm::dot(velocity, wall.Normal);
    bool met = false;
    if (speed > -Approaching && distance > 0) { // the upright face
        // With radius 0.2, the centre 0.5 from the face and a closing speed of 3, this gives 0.1;
        // a sphere already pressed in gives 0.
        const double time = std::max(0., (distance - radius) / speed);
        const double along = glm::dot(from + velocity * time, wall.Along);
        if (time < first.Time && along >= 0 && along <= wall.Length &&
            centre.y + velocity.y * time <= wall.Top) {
            first = {time, wall.Normal};
            met = true;
        }
    }
    // The path is straight, so a centre that is no higher than the top now and at the bound can't
    // meet the edge from above.
    if (centre.y <= wall.Top && centre.y + velocity.y * first.Time <= wall.Top) return met;
    // Its upper edge, met from above.
    const Vector3 above{from.x, centre.y - wall.Top, from.z};
    const Vector3 offset = above - wall.Along * glm::dot(above, wall.Along);
    const Vector3 across = velocity - wall.Along * glm::dot(velocity, wall.Along);
    const double time = TimeToReach(offset, across, radius, first.Time);
    if (time >= first.Time || centre.y + velocity.y * time <= wall.Top) return met;
    const double along = glm::dot(from + velocity * time, wall.Along);
    return along >= 0 && along <= wall.Length ? Take(first, time, offset + across * time) : met;
}

bool MeetPost(const Post &post, Vector3 centre, Vector3 velocity, double radius, Meeting &first) {
    const double reach = radius + post.Radius;
    const Vector3 offset{centre.x - post.Centre.x, 0, centre.z - post.Centre.z},
        level{velocity.x, 0, velocity.z};
    bool met = false;
    double time = TimeToReach(offset, level, reach, first.Time);
    if (time < first.Time && centre.y + velocity.y * time <= post.Top)
        met = Take(first, time, offset + level * time);
    if (centre.y <= post.Top && centre.y + velocity.y * first.Time <= post.Top) return met;
    // Its top, rounded off.
    const Vector3 above{offset.x, centre.y - post.Top, offset.z};
    // The top acts as a ball of the post's radius around the middle of its upper end.
    time = TimeToReach(above, velocity, reach, first.Time);
    if (time < first.Time && centre.y + velocity.y * time > post.Top)
        return Take(first, time, above + velocity * time);
    return met;
}
} // namespace Engine
