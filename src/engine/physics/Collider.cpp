#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsScene.h"

namespace Engine {
void Collider::OnEnable() {
    World().Get<PhysicsScene>().Add(*this);
}
void Collider::OnDisable() {
    if (auto *scene = World().Try<PhysicsScene>()) scene->Remove(*this); // it may have died before the world
}
std::optional<CastHit> Collider::Cast(Vector3 from, double radius, Vector3 direction, double length) const {
    if (radius > 0 && Overlaps(from, radius)) return CastHit{&Object(), 0, Vector3(0), -direction};
    const auto hit = Meet(from, radius, direction, length);
    if (!hit) return {};
    // What merely touches lies ahead, after what overlaps.
    return CastHit{&Object(), std::max(hit->Distance, 1e-6), hit->Point, hit->Normal};
}
} // namespace Engine
