#include "engine/core/Transform.h"
#include "engine/core/SceneObject.h"
#include <glm/gtc/matrix_transform.hpp>

namespace Engine {
Transform *Transform::Parent() const {
    return mOwner.Parent() ? &mOwner.Parent()->Transform : nullptr;
}

Vector3 Transform::ToWorld(Vector3 local) const {
    const Vector3 up = LocalPosition + LocalRotation * (LocalScale * local);
    return Parent() ? Parent()->ToWorld(up) : up;
}
Vector3 Transform::ToLocal(Vector3 world) const {
    const Vector3 up = Parent() ? Parent()->ToLocal(world) : world;
    return glm::inverse(LocalRotation) * (up - LocalPosition) / LocalScale;
}
Vector3 Transform::Position() const {
    return Parent() ? Parent()->ToWorld(LocalPosition) : LocalPosition;
}
void Transform::SetPosition(Vector3 world) {
    LocalPosition = Parent() ? Parent()->ToLocal(world) : world;
}
Quaternion Transform::Rotation() const {
    return Parent() ? Parent()->Rotation() * LocalRotation : LocalRotation;
}
void Transform::SetRotation(Quaternion world) {
    LocalRotation = Parent() ? glm::inverse(Parent()->Rotation()) * world : world;
}
Vector3 Transform::Scale() const {
    return Parent() ? Parent()->Scale() * LocalScale : LocalScale;
}
Matrix4 Transform::Matrix() const {
    const Matrix4 own =
        glm::scale(glm::translate(Matrix4(1), LocalPosition) * glm::mat4_cast(LocalRotation), LocalScale);
    return Parent() ? Parent()->Matrix() * own : own;
}
void Transform::LookAt(Vector3 point, Vector3 up) {
    SetRotation(LookRotation(point - Position(), up));
}
} // namespace Engine
