#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/FrameOrder.h"

namespace Ordova {

// Sits on a drawn object and copies the place of its simulated source after each frame's updates: the table
// simulates in units and is drawn in metres.
class SynchronizedRenderObject : public VantikBehaviour {
public:
    static constexpr int AfterOrder = FollowOrder;

    enum class SynchronizationMode {
        ScaleFromParent = 0, // local pose and scale as they are: a scaled parent does the rest
        World = 1,           // scales the world position and the size
        Camera = 2,          // scales the world position
        Ball = 3             // scales the local position, and glides between the steps of the physics
    };

    bool IsSynchronizing = false;
    Engine::Ref<Engine::SceneObject> Source;
    SynchronizationMode Mode = SynchronizationMode::ScaleFromParent;
    double RenderScaleMultiplier = 1; // metres a unit

    void Initialize(Engine::SceneObject &source, SynchronizationMode mode, double renderScaleMultiplier);
    void UpdateMultiplier(double newMultiplier) { RenderScaleMultiplier = newMultiplier; }
    Engine::Vector3 GetUpdatedPosition(); // copies now; for whoever needs it within the frame

    void OnAfterFrame() override { Copy(); }

private:
    void Copy();
};

} // namespace Ordova
