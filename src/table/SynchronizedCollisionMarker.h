#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"

namespace Engine {
class SphereRenderer;
}
namespace Ordova {
class SynchronizedRenderObject;
class TableMatch;

// The ghost ball: stands where the cue ball will meet what it hits first, and says whether it may. It looks
// like the cue ball, and turns with it.
class SynchronizedCollisionMarker : public VantikBehaviour {
public:
    Engine::Ref<Engine::SceneObject> SimulatedMarker;     // in units
    Engine::Ref<SynchronizedRenderObject> RenderedMarker; // its first child is the "not allowed" sign
    Engine::Vector4 EnabledColor{1, 1, 1, 0.35}, DisabledColor{0.9, 0.06, 0.04, 0.6};

    void Initialize(TableMatch &match);
    void Draw(Engine::Vector3 position, const Engine::SceneObject &drawnCueBall, bool isEnabled);
    void DisableRenderers();
    void SetSimulatedMarkerScale(Engine::Vector3 scale);

    void OnDestroy() override;

private:
    void OnRenderScaleUpdated(double multiplier);
    Engine::Ref<TableMatch> mMatch;
    Engine::Ref<Engine::SphereRenderer> mSyncedRenderer;
    Engine::Ref<Engine::SceneObject> mInvalidSign;
};

} // namespace Ordova
