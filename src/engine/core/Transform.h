#pragma once
#include "engine/math/Math.h"

namespace Engine {
class SceneObject;

// Where a scene object stands, how it is turned and how large it is, relative to its parent. Every scene
// object has one, as its field Transform.
class Transform {
public:
    Vector3 LocalPosition{0};
    Quaternion LocalRotation = NoRotation;
    Vector3 LocalScale{1};

    explicit Transform(SceneObject &owner) : mOwner(owner) {}
    Transform(const Transform &) = delete;
    SceneObject &Object() const { return mOwner; }
    Transform *Parent() const; // none at the root

    Vector3 Position() const;
    void SetPosition(Vector3 world);
    Quaternion Rotation() const;
    void SetRotation(Quaternion world);
    Vector3 Scale() const; // product of all scales up to the root; exact while parents aren't skewed
    Vector3 EulerAngles() const { return ToEuler(Rotation()); }
    void SetEulerAngles(Vector3 degrees) { SetRotation(FromEuler(degrees)); }
    Vector3 LocalEulerAngles() const { return ToEuler(LocalRotation); }

    Vector3 Right() const { return Rotation() * Engine::Right; }
    Vector3 Up() const { return Rotation() * Engine::Up; }
    Vector3 Forward() const { return Rotation() * Engine::Forward; }

    Vector3 ToWorld(Vector3 localPoint) const;
    Vector3 ToLocal(Vector3 worldPoint) const;
    Matrix4 Matrix() const; // local to world
    void LookAt(Vector3 worldPoint, Vector3 up = Engine::Up);

private:
    SceneObject &mOwner;
};

} // namespace Engine
