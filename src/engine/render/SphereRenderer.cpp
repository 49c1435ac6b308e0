#include "engine/render/SphereRenderer.h"
#include "engine/core/SceneObject.h"

namespace Engine {

void SphereRenderer::Collect(SceneDraws &draws, const Camera &) const {
    draws.push_back({Material.get(), nullptr, Object().Transform.Matrix(), Color, Pattern, Mirrored});
}

} // namespace Engine
