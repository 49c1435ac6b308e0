#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/FrameOrder.h"

namespace Ordova {
class BallInHand;

// Keeps the drawn marker of a ball in hand where the ball would be put; red where it may not lie.
class RepositionMarker : public VantikBehaviour {
public:
    static constexpr int AfterOrder = FollowOrder;

    Engine::Ref<BallInHand> Placing;
    double RenderScaleMultiplier = 1; // metres a unit

    void OnAfterFrame() override;
};

} // namespace Ordova
