#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {

// A plain camera that flies: the mouse turns it, W A S D move it. The pointer is hidden meanwhile, but for
// while the developer's panel is open.
class FlyCam : public VantikBehaviour {
public:
    static constexpr int AfterOrder = 100; // when all others are done with the cameras

    void OnEnable() override;
    void OnDisable() override;
    void OnAfterFrame() override;

private:
    static constexpr double mCameraSensitivity = 90; // degrees a second
    static constexpr double mNormalMoveSpeed = 5;    // metres a second
    double mRotationX = 0, mRotationY = 0;           // yaw and rise, degrees
};

} // namespace Ordova
