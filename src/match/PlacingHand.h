#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include "table/FrameOrder.h"

namespace Ordova {

// Holds a picture of a hand over its parent, the marker of a ball in hand, with the finger on the ball:
// upright on the screen, whichever camera looks on.
class PlacingHand : public VantikBehaviour {
public:
    static constexpr int AfterOrder = ShadowOrder; // the cameras have moved

    Engine::Ref<V2CameraManager> Cameras;
    double BallRadius = 0; // metres

    void OnAfterFrame() override;
};

} // namespace Ordova
