#pragma once
#include "engine/core/World.h"
#include "engine/physics/SphereBody.h"
#include "engine/physics/StillColliders.h"

namespace Engine {

// The bodies and colliders of a world. Make one right after the world and keep it as long: it provides itself
// (World().Get<PhysicsScene>()) and solves each physics step.
class PhysicsScene {
public:
    static constexpr uint32_t AllLayers = ~0u;
    static constexpr uint32_t Layer(int number) { return 1u << number; }

    // Gravity and the other rules of motion are its fields, to be set when the scene is built. The bodies own
    // their state; change it there.
    SphereSolver Solver;

    explicit PhysicsScene(World &world);
    ~PhysicsScene();
    PhysicsScene(const PhysicsScene &) = delete;

    // All that a sphere or ray meets on its way, nearest first. What the sphere already overlaps comes before
    // all others, at distance 0 with a zero point and the normal against the way; merely touching is not
    // overlapping. A ray that starts inside something doesn't see it. The direction may have any length.
    std::vector<CastHit> SphereCast(Vector3 from, double radius, Vector3 direction, double length,
                                    uint32_t layers = AllLayers) const;
    std::vector<CastHit> RayCast(Vector3 from, Vector3 direction, double length,
                                 uint32_t layers = AllLayers) const {
        return SphereCast(from, 0, direction, length, layers);
    }
    std::vector<SceneObject *> Overlap(Vector3 centre, double radius, uint32_t layers = AllLayers) const;

private:
    friend class Collider;
    void Add(Collider &collider);
    void Remove(Collider &collider);
    void GatherGeometry();
    void Solve();

    World &mWorld;
    std::vector<Collider *> mColliders;
    std::vector<SphereBody *> mBodies;  // in the order of Solver.Spheres
    std::vector<SceneObject *> mOwners; // of the still geometry
    bool mChanged = true;               // the still geometry
};

} // namespace Engine
