#include "table/V2SpectatorLook.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "foundation/CrossPlatformInput.h"
#include "table/LookAt.h"
#include "table/TableTouch.h"
#include "table/V2CameraManager.h"
#include "table/V2MouseOrbiter.h"

namespace Ordova {
inline namespace UI {
using namespace Engine;

void V2SpectatorLook::InitReferences(V2CameraManager &cameraManager) {
    mCameraManager = cameraManager;
    mFov = camera()->FieldOfView;
    mIsDragging = false;
}

void V2SpectatorLook::OnAfterFrame() {
    if (!mCameraManager || !camera()->Enabled()) return;
    const Touch *touch = HeldTableTouch(World());
    if (touch && !mIsDragging) Begin();
    mIsDragging = touch;
    if (touch && mCameraManager->CursorLock) Drag(*touch);
    if (!touch) {
        CrossPlatformInput::SetCursorLockState(CursorLockMode::None);
        LookAtScript->SetEnabled(true);
    }
    ZoomUpdate();
}
void V2SpectatorLook::Begin() {
    mRotation = transform().Rotation();
    const Vector3 angles = ToEuler(mRotation);
    mX = angles.y;
    mY = std::clamp(angles.x > 180 ? 360 - angles.x : -angles.x, YminLimit, YmaxLimit);
}
void V2SpectatorLook::Drag(const Touch &touch) {
    CrossPlatformInput::SetCursorLockState(CursorLockMode::Locked);
    LookAtScript->SetEnabled(false);
    const auto &screen = World().Get<Screen>();
    mX += touch.Delta.x / screen.Width() * Xspeed * Sensitivity * DragFrame;
    mY += touch.Delta.y / screen.Height() * Yspeed * Sensitivity * DragFrame;
    mY = std::clamp(mY, YminLimit, YmaxLimit);
    const double share = Lerp ? World().FrameTime() * LerpSpeed : 1;
    mRotation = Slerp(mRotation, FromEuler({-mY, mX, 0}), share);
    transform().SetRotation(mRotation);
}
void V2SpectatorLook::ZoomUpdate() {
    const auto &input = World().Get<Input>();
    const bool keys = input.Held(Key::Up) || input.Held(Key::Down);
    const double speed = ZoomSpeed * (keys ? 3 * World().FrameTime() : 1);
    mFov =
        std::clamp(mFov - speed * 0.5 * CrossPlatformInput::GetZoomAxisValue(), CameraFovMin, CameraFovMax);
    double &fov = camera()->FieldOfView;
    if (std::abs(fov - mFov) > 0.05) fov = Engine::Lerp(fov, mFov, World().FrameTime() * ZoomLerpSpeed);
}

} // namespace UI
} // namespace Ordova
