#pragma once
#include "engine/render/Renderable.h"

namespace Engine {

// A perfect sphere about its object, round and smooth-edged at every distance and quality, for the price of
// two triangles. Its radius is half its object's scale. All that share a material are drawn together.
// Solid spheres mirror each other; what they shade is up to a ContactShadow.
class SphereRenderer : public Renderable {
public:
    Vector4 Color{1};     // linear
    Vector4 Pattern{0};   // for the shader
    bool Mirrored = true; // seen in other spheres

    void Collect(SceneDraws &draws, const Camera &camera) const override;
};

} // namespace Engine
