/*
 * Ties a scene object to its sphere in the solver: BeforeStep hands over the state and any new
 * place, AfterStep takes the result back and moves and turns the Transform. The velocity setters
 * wake the sphere, because the solver applies no forces to one that sleeps.
 */
#include "engine/physics/SphereBody.h"
#include "engine/core/SceneObject.h"

namespace Engine {
void SphereBody::SetVelocity(Vector3 velocity) {
    mSphere.Velocity = velocity;
    mSphere.Asleep = false;
}
void SphereBody::SetAngularVelocity(Vector3 velocity) {
    mSphere.AngularVelocity = velocity;
    mSphere.Asleep = false;
}
void SphereBody::SetKinematic(bool kinematic) {
    if (mKinematic == kinematic) return;
    mKinematic = kinematic;
    mSphere.Asleep = false;
}
void SphereBody::Sleep() {
    mSphere.Velocity = mSphere.AngularVelocity = Vector3(0);
    mSphere.Asleep = true;
}
bool SphereBody::Overlaps(Vector3 centre, double radius) const {
    return Length(centre - Object().Transform.Position()) < radius + mSphere.Radius - Skin;
}
std::optional<Collider::Hit> SphereBody::Meet(Vector3 from, double radius, Vector3 direction,
                                              double length) const {
    return MeetSphere(Object().Transform.Position(), mSphere.Radius, from, radius, direction, length);
}

const Sphere &SphereBody::BeforeStep() {
    mSphere.InPlay = !mKinematic;
    const Transform &place = Object().Transform;
    // Compared exactly with the value read back after the last write, so that the solver's own
    // move doesn't pass for somebody else's and wake the sphere.
    if (!mKnown || place.LocalPosition != mPlaced) { // somebody moved it
        mSphere.Position = place.Position();
        mSphere.Asleep = false;
        mPlaced = place.LocalPosition;
        mKnown = true;
    }
    return mSphere;
}
void SphereBody::AfterStep(const Sphere &moved, double seconds) {
    // Has to be asked before mSphere is overwritten. An unmoved sphere leaves the Transform's
    // position untouched.
    const bool still = moved.Position == mSphere.Position;
    mSphere = moved;
    Transform &place = Object().Transform;
    if (!still) {
        place.SetPosition(moved.Position);
        mPlaced = place.LocalPosition;
    }
    const double turn = Length(moved.AngularVelocity) * seconds;
    // Without spin there is no axis to turn about.
    if (turn == 0) return;
    const Quaternion rolled = glm::angleAxis(turn, Normalized(moved.AngularVelocity)) * place.LocalRotation;
    place.LocalRotation = glm::normalize(rolled);
}
} // namespace Engine
