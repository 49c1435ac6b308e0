#pragma once
#include "engine/physics/Collider.h"
#include "engine/physics/StillGeometry.h"

namespace Engine {

// Walls and floors that stop spheres: one component for each thing that reports as one. Its pieces are in the
// simulation's space, wherever its object stands. Fill Shape when the component is added.
class SolidCollider : public Collider {
public:
    StillGeometry Shape;
    bool Overlaps(Vector3 centre, double radius) const override;

protected:
    std::optional<Hit> Meet(Vector3 from, double radius, Vector3 direction, double length) const override;
};

// A box that only casts see, placed, turned and scaled by its object. Spheres pass through.
class BoxCollider : public Collider {
public:
    Vector3 Size{1};
    bool IsTrigger = false; // tells bodies whose centres come in; such a box must not be turned or moved
    bool Overlaps(Vector3 centre, double radius) const override;

protected:
    std::optional<Hit> Meet(Vector3 from, double radius, Vector3 direction, double length) const override;

private:
    Vector3 HalfSize() const;
};

// The same as a sphere.
class SphereCollider : public Collider {
public:
    double Radius = 0.5; // scaled by the object's x scale
    bool Overlaps(Vector3 centre, double radius) const override;

protected:
    std::optional<Hit> Meet(Vector3 from, double radius, Vector3 direction, double length) const override;
};

} // namespace Engine
