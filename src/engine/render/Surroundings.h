#pragma once
#include "engine/math/Math.h"
#include "engine/render/Material.h"
#include "engine/render/Registered.h"

namespace Engine {

// The room about the scene: a box that a material paints once, drawn out of focus and mirrored by what is
// polished. Without one, the background is dark. Its shader includes room.glsl.
class Surroundings : public Registered<Surroundings> {
public:
    std::shared_ptr<Material> Walls;
    Vector3 Lowest{-5, -0.8, -4}, Highest{5, 2.5, 4};   // corners of the box, in metres
    Vector3 LightFromAbove{0.15}, LightFromBelow{0.05}; // that the room itself sheds on things

    // The level ground at height 0 about the origin, on which shadows lie: half its size, and a material that
    // paints once what light reaches it. None: open ground.
    Vector2 GroundHalfSize{1.5, 0.8};
    double GroundMargin = 0.19; // metres about it that are lit alike
    std::shared_ptr<Material> Ground;
};

} // namespace Engine
