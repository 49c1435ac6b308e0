/*
 * Steers a free camera by mouse and keys, keeping its two angles as numbers and building the
 * rotation from them each frame. While the debug panel is open the camera keeps the picture but
 * doesn't move.
 */
#include "devtools/FlyCam.h"
#include "devtools/Hotkeys.h"
#include "devtools/V2DebugGui.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "foundation/CrossPlatformInput.h"
#include <algorithm>
#include <cmath>

namespace Ordova {
constexpr double AxisPerPixel = 0.1; // of the mouse

void FlyCam::OnEnable() {
    const Engine::Vector3 turn = transform().LocalEulerAngles();
    mRotationX = turn.y;
    // Brings the angle into -180 to 180 before it is negated: 350 becomes -10 and is kept as 10.
    // Kept as -350, it would be clamped to -90.
    mRotationY = -std::remainder(turn.x, 360.);
}
void FlyCam::OnDisable() {
    camera()->SetEnabled(false);
    CrossPlatformInput::SetCursorLockState(CursorLockMode::None);
}

void FlyCam::OnAfterFrame() {
    camera()->SetEnabled(false); // over whatever the scene looks through
    camera()->SetEnabled(true);
    if (World().FindComponent<V2DebugGui>()->IsOpen()) return;
    CrossPlatformInput::SetCursorLockState(CursorLockMode::Locked);
    const Hotkeys keys(World());
    const double seconds = World().FrameTime();
    const Engine::Vector2 mouse = World().Get<Engine::Input>().PointerDelta() * AxisPerPixel;
    mRotationX += mouse.x * mCameraSensitivity * seconds;
    mRotationY += mouse.y * mCameraSensitivity * seconds;
    // Forward and Right still come from the last frame's rotation, as the new one is set at the
    // end.
    const Engine::Vector3 way =
        transform().Forward() * keys.Axis('S', 'W') + transform().Right() * keys.Axis('A', 'D');
    transform().SetPosition(transform().Position() + way * (mNormalMoveSpeed * seconds));
    mRotationY = std::clamp(mRotationY, -90., 90.);
    // The turn about Up is applied outside the tilt, so the horizon stays level.
    transform().LocalRotation =
        Engine::AngleAxis(mRotationX, Engine::Up) * Engine::AngleAxis(mRotationY, -Engine::Right);
}

} // namespace Ordova
