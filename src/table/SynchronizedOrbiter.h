#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"

namespace Ordova {
inline namespace UI {
class V2MouseOrbiter;
}

// Lets the drawn cue camera follow the simulated orbit controller, whatever the table's scale.
class SynchronizedOrbiter : public VantikBehaviour {
public:
    Engine::Ref<V2MouseOrbiter> SimulatedCamera;
    Engine::Ref<Engine::Camera> RenderedCamera; // its object carries a SynchronizedRenderObject

    void Initialize(TableMatch &match);

private:
    void Follow(double scaleMultiplier);
};

} // namespace Ordova
