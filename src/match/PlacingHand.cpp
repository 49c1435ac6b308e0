#include "match/PlacingHand.h"
#include "engine/render/Camera.h"
#include "table/V2CameraManager.h"

namespace Ordova {
using Engine::Vector3;

void PlacingHand::OnAfterFrame() {
    constexpr double lean = 24;                   // degrees
    static const Vector3 finger{-0.09, 0, 0.465}; // its tip, from the picture's middle
    const Engine::Camera *camera = Cameras->GetCurrentCamera();
    if (!camera) return;
    const Engine::Transform &eye = camera->Object().Transform;
    const Vector3 away = Engine::AngleAxis(lean, eye.Forward()) * eye.Up();
    transform().SetRotation(Engine::LookRotation(-away, -eye.Forward()));
    const Vector3 touched = transform().Parent()->Position() + away * BallRadius;
    transform().SetPosition(touched - transform().Rotation() * finger * transform().Scale().x);
}

} // namespace Ordova
