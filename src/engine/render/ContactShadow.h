#pragma once
#include "engine/math/Math.h"
#include "engine/render/Registered.h"

namespace Engine {

// What an object takes of the lamp's light and of the room's from the ground below it. Scaled with its scene
// object. The renderer draws all of them into one map in the plan of the ground, in place of shadows.
class ContactShadow : public Registered<ContactShadow> {
public:
    // A round object of this radius, resting on the ground right below its scene object...
    double Radius = 0;
    // ...or, with a length, a rod from the object along its forward axis, thick as given at both ends.
    double Length = 0, EndRadius = 0;
    double Strength = 1; // 0..1
};

} // namespace Engine
