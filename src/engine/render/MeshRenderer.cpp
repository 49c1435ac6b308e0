#include "engine/render/MeshRenderer.h"
#include "engine/core/SceneObject.h"

namespace Engine {

void MeshRenderer::Collect(SceneDraws &draws, const Camera &) const {
    if (Mesh) draws.push_back({Material.get(), Mesh.get(), Object().Transform.Matrix(), Color, Pattern});
}

} // namespace Engine
