#pragma once
#include "engine/core/Event.h"
#include "engine/physics/Collider.h"
#include "engine/physics/SphereSolver.h"

namespace Engine {
class SphereBody;

struct Contact {
    SceneObject &Other;
    SphereBody *OtherBody; // none for what stands still
    Vector3 Point{0};
    Vector3 Normal{0}; // from the other one to this body
    double Speed = 0;  // at which they met; where several touch, of as hard a blow between two
};

// A sphere that moves, rolls and meets others. Place it through its object's Transform: the solver picks the
// new place up at its next step and keeps velocity and spin. Its mass is 1, its Transform's scale 1.
class SphereBody : public Collider {
public:
    // Raised after the solver's step, in the order in which things happened, once a touch. Velocities are
    // those after the step, and may be changed here; places may not.
    Event<const Contact &> ContactBegan;
    Event<SceneObject &> TriggerEntered;

    double Radius() const { return mSphere.Radius; }
    void SetRadius(double radius) { mSphere.Radius = radius; }
    Vector3 Velocity() const { return mSphere.Velocity; }
    void SetVelocity(Vector3 velocity);
    Vector3 AngularVelocity() const { return mSphere.AngularVelocity; } // radians a second
    void SetAngularVelocity(Vector3 velocity);
    void AddImpulse(Vector3 impulse) { mSphere.AddImpulse(impulse); }
    void AddTorqueImpulse(Vector3 impulse) { mSphere.AddTorqueImpulse(impulse); }

    double Drag() const { return mSphere.Drag; } // share of the velocity lost a second
    void SetDrag(double drag) { mSphere.Drag = drag; }
    double AngularDrag() const { return mSphere.AngularDrag; }
    void SetAngularDrag(double drag) { mSphere.AngularDrag = drag; }
    void SetMaxAngularVelocity(double velocity) { mSphere.MaxAngularVelocity = velocity; }
    void SetWallRule(const WallRule *rule) { mSphere.Rule = rule; } // must outlive the body

    // A kinematic body stays where it is put and nothing meets it, though casts see it. It counts as asleep.
    bool IsKinematic() const { return mKinematic; }
    void SetKinematic(bool kinematic);
    bool IsSleeping() const { return !KeepAwake && (mKinematic || !Live() || mSphere.Asleep); }
    void Sleep();           // stops it where it is
    bool KeepAwake = false; // somebody is about to move it: it doesn't count as asleep
    bool IsGrounded() const { return mSphere.Grounded; } // lies or rolls on a floor
    bool IsInMouth() const { return mSphere.Hole >= 0; } // of a hole

    bool Overlaps(Vector3 centre, double radius) const override;

protected:
    std::optional<Hit> Meet(Vector3 from, double radius, Vector3 direction, double length) const override;

private:
    friend class PhysicsScene;
    const Sphere &BeforeStep();
    void AfterStep(const Sphere &moved, double seconds);

    Sphere mSphere;
    Vector3 mPlaced{0}; // the Transform's local position that the solver knows of
    bool mKinematic = false, mKnown = false;
};

} // namespace Engine
