#include "engine/physics/StillColliders.h"
#include "engine/core/SceneObject.h"
#include "engine/physics/Meeting.h"
#include <algorithm>

namespace Engine {
// ---- walls and floors ----
bool SolidCollider::Overlaps(Vector3 p, double radius) const {
    const double reach = radius - Skin;
    const auto touches = [&](Vector3 nearest) { return LengthSquared(p - nearest) < reach * reach; };
    for (const Wall &w : Shape.Walls) {
        const Vector3 from = p - w.Start;
        const double along = glm::dot(from, w.Along);
        const Vector3 edge = w.Start + w.Along * std::clamp(along, 0., w.Length);
        if (glm::dot(from, w.Normal) >= 0 && touches({edge.x, std::min(p.y, w.Top), edge.z})) return true;
    }
    for (const Post &post : Shape.Posts) {
        const Vector3 from{p.x - post.Centre.x, std::max(0., p.y - post.Top), p.z - post.Centre.z};
        if (Length(from) < reach + post.Radius) return true;
    }
    for (const Floor &f : Shape.Floors)
        if (p.y >= f.Height &&
            touches({std::clamp(p.x, f.MinX, f.MaxX), f.Height, std::clamp(p.z, f.MinZ, f.MaxZ)}))
            return true;
    return false;
}
std::optional<Collider::Hit> SolidCollider::Meet(Vector3 from, double radius, Vector3 direction,
                                                 double length) const {
    Meeting first{length};
    bool met = false;
    for (const Wall &w : Shape.Walls) met |= MeetWall(w, from, direction, radius, first);
    for (const Post &p : Shape.Posts) met |= MeetPost(p, from, direction, radius, first);
    for (const Floor &f : Shape.Floors) {
        const double height = from.y - radius - f.Height;
        if (direction.y >= 0 || height < -Skin) continue;
        const double time = std::max(0., height) / -direction.y;
        const Vector3 at = from + direction * time;
        if (time >= first.Time || at.x < f.MinX || at.x > f.MaxX || at.z < f.MinZ || at.z > f.MaxZ) continue;
        first = {time, Up};
        met = true;
    }
    if (!met) return {};
    return Hit{first.Time, from + direction * first.Time - first.Normal * radius, first.Normal};
}

// ---- boxes ----
Vector3 BoxCollider::HalfSize() const {
    return glm::abs(Size * Object().Transform.Scale()) * 0.5;
}
bool BoxCollider::Overlaps(Vector3 centre, double radius) const {
    const Vector3 half = HalfSize();
    const Vector3 p = glm::inverse(Object().Transform.Rotation()) * (centre - Object().Transform.Position());
    return Length(p - glm::clamp(p, -half, half)) < radius - Skin;
}
// The distance to a box falls ever more slowly along a line that comes nearer, so that stepping along its
// slope finds the first touch from one side.
std::optional<Collider::Hit> BoxCollider::Meet(Vector3 from, double radius, Vector3 direction,
                                               double length) const {
    const Vector3 half = HalfSize(), middle = Object().Transform.Position();
    const Quaternion rotation = Object().Transform.Rotation(), back = glm::inverse(rotation);
    const Vector3 start = back * (from - middle), way = back * direction;
    Vector3 normal{0};
    double travelled = 0;
    for (int i = 0; i < 100; ++i) {
        const Vector3 p = start + way * travelled, nearest = glm::clamp(p, -half, half);
        const double distance = Length(p - nearest);
        if (distance > 0) normal = (p - nearest) / distance;
        if (normal == Vector3(0)) return {}; // a ray from inside
        const double gap = distance - radius, slope = glm::dot(normal, way);
        if (slope >= 0) return {};
        if (gap < 1e-12) return Hit{travelled, middle + rotation * nearest, rotation * normal};
        travelled += gap / -slope;
        if (travelled > length) return {};
    }
    return {};
}

// ---- spheres ----
bool SphereCollider::Overlaps(Vector3 centre, double radius) const {
    const double reach = radius + Radius * Object().Transform.Scale().x - Skin;
    return Length(centre - Object().Transform.Position()) < reach;
}
std::optional<Collider::Hit> SphereCollider::Meet(Vector3 from, double radius, Vector3 direction,
                                                  double length) const {
    const double own = Radius * Object().Transform.Scale().x;
    return MeetSphere(Object().Transform.Position(), own, from, radius, direction, length);
}
std::optional<Collider::Hit> Collider::MeetSphere(Vector3 centre, double own, Vector3 from, double radius,
                                                  Vector3 direction, double length) {
    const Vector3 offset = from - centre;
    if (radius == 0 && Length(offset) < own) return {}; // a ray from inside
    const double time = TimeToReach(offset, direction, own + radius, length);
    if (time > length) return {};
    const Vector3 normal = Normalized(offset + direction * time);
    return Hit{time, centre + normal * own, normal};
}
} // namespace Engine
