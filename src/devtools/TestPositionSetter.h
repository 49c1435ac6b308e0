#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {

// With K, each child of one object takes the place of the child with the same number of another. Balls come
// to rest there, also those that were potted since.
class TestPositionSetter : public VantikBehaviour {
public:
    Engine::Ref<Engine::SceneObject> From, To;

    void OnFrame() override;
};

} // namespace Ordova
