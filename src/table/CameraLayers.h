#pragma once
#include "engine/render/Camera.h"

namespace Ordova {

// Shows or hides the scene objects of a layer through this camera.
inline void SetLayerVisible(Engine::Camera &camera, int layer, bool visible) {
    const uint32_t bit = 1u << layer;
    camera.LayerMask = visible ? camera.LayerMask | bit : camera.LayerMask & ~bit;
}

} // namespace Ordova
