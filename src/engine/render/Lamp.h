#pragma once
#include "engine/math/Math.h"
#include "engine/render/Registered.h"

namespace Engine {

// The one lamp of a scene: a level rectangle about its object, shining down. It lights every surface softly
// and is mirrored by what is polished.
class Lamp : public Registered<Lamp> {
public:
    Vector2 HalfSize{0.85, 0.16}; // metres, along x and z
    Vector3 Color{1, 0.96, 0.9};
    double Level = 1.25; // light that falls on the ground right below
    // Its mirror image: so many shades in a row, so far apart, each with half size and corner radius.
    int Shades = 1;
    double ShadeSpacing = 9;
    Vector3 Shade{0.85, 0.16, 0.04};
};

} // namespace Engine
