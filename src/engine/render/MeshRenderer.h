#pragma once
#include "engine/render/Mesh.h"
#include "engine/render/Renderable.h"

namespace Engine {

// Shows a mesh at its object's place, rotation and scale. With Mesh::Quad it is a picture lying flat.
class MeshRenderer : public Renderable {
public:
    std::shared_ptr<Engine::Mesh> Mesh;
    Vector4 Color{1};   // linear, times the mesh's paint
    Vector4 Pattern{0}; // for the shader

    void Collect(SceneDraws &draws, const Camera &camera) const override;
};

} // namespace Engine
