#pragma once
#include "engine/math/Curve.h"
#include "engine/render/Material.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Drives parameters of the material of what its object shows, each by a curve over
// seconds that repeats. A colour gets the value in all four channels.
class MaterialPropertyAnimator : public VantikBehaviour {
public:
    struct Meta {
        Engine::ShaderProperty Property;
        Engine::Curve Curve; // Outside::Loop
    };
    std::vector<Meta> PropertyAnimatorMetas;

    void OnFrame() override;

private:
    double mSeconds = 0;
};

} // namespace UI
} // namespace Ordova
