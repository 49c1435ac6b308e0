#include "engine/render/PointLight.h"
#include "engine/core/SceneObject.h"
#include "engine/render/Mesh.h"
#include <glm/gtc/matrix_transform.hpp>

namespace Engine {

PointLight::PointLight() {
    static const auto glow = std::make_shared<Engine::Material>("glow", Engine::Material::Blending::Add);
    Material = glow;
}

void PointLight::Collect(SceneDraws &draws, const Camera &) const {
    static const auto quad = Mesh::Quad();
    const Vector3 place = Object().Transform.Position();
    const double reach = 1 - place.y / Range; // of what it lights on the ground
    if (Intensity <= 0 || reach <= 0) return;
    const Matrix4 ground = glm::translate(Matrix4(1), Vector3(place.x, 0.002, place.z));
    draws.push_back({Material.get(), quad.get(), glm::scale(ground, Vector3(2 * Range)),
                     Vector4(Color, Intensity * reach)});
}

} // namespace Engine
