#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {

// Keeps the camera on its object turned to a target while that camera is enabled.
class LookAt : public VantikBehaviour {
public:
    Engine::Ref<Engine::SceneObject> Target;
    double Speed = 6;              // of turning; half of it is the share of the way made in a second
    double Height = 0;             // added by SetPosition, metres
    bool CameraLerpActive = false; // turns smoothly; the first step after ImmediateLook doesn't

    void ImmediateLook();
    void SetPosition(Engine::Vector3 position);

    void OnStep() override;
};

} // namespace Ordova
