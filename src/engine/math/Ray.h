#pragma once
#include "engine/math/Math.h"

namespace Engine {

struct Ray {
    Vector3 Origin{0}, Direction{0, 0, 1}; // the direction has length 1
    Vector3 At(double distance) const { return Origin + Direction * distance; }
};

} // namespace Engine
