#pragma once
#include "engine/render/Renderable.h"

namespace Engine {

// A small light of its own: it glows in the air and on the ground below, and lights nothing else.
class PointLight : public Renderable {
public:
    Vector3 Color{1};
    double Intensity = 1, Range = 0.5; // metres

    PointLight();
    void Collect(SceneDraws &draws, const Camera &camera) const override;
};

} // namespace Engine
