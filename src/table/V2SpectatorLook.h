#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/FrameOrder.h"

namespace Engine {
struct Touch;
}
namespace Ordova {
class LookAt;
inline namespace UI {
class V2CameraManager;

// Lets a spectator look around with a finger and zoom, on the side camera's object. While the finger is down
// it takes over from LookAt.
class V2SpectatorLook : public VantikBehaviour {
public:
    static constexpr int AfterOrder = CameraOrder;

    Engine::Ref<LookAt> LookAtScript;
    // Degrees for a drag across the screen are Speed / 60 x Sensitivity.
    double Xspeed = 1.5, Yspeed = 0.25, Sensitivity = 2000;
    double YminLimit = -30, YmaxLimit = 50; // degrees, up is positive
    bool Lerp = true;
    double LerpSpeed = 4;                        // a second
    double CameraFovMin = 10, CameraFovMax = 40; // degrees
    double ZoomSpeed = 1, ZoomLerpSpeed = 1;

    void InitReferences(V2CameraManager &cameraManager); // by the table

    void OnAfterFrame() override;

private:
    void Begin();
    void Drag(const Engine::Touch &touch);
    void ZoomUpdate();

    Engine::Ref<V2CameraManager> mCameraManager;
    double mX = 0, mY = 0; // yaw, and pitch upwards, of the dragged view
    double mFov = 0;
    Engine::Quaternion mRotation = Engine::NoRotation;
    bool mIsDragging = false;
};

} // namespace UI
} // namespace Ordova
