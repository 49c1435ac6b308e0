#include "foundation/ui/Laurel.h"
#include "engine/core/SceneObject.h"
#include <algorithm>

namespace Ordova {

void Laurel::Open(double share) const {
    constexpr double folded = 50, away = 0.4; // degrees; of a leaf's width
    int side = 1;
    for (const auto &leaf : {Left, Right}) {
        leaf->Alpha = std::min(1., share * 2);
        leaf->Object().Transform.LocalPosition.x = side * away * leaf->Place.Width.value_or(0) * (1 - share);
        leaf->Object().Transform.LocalRotation = Engine::AngleAxis(-side * folded * (1 - share), {0, 0, 1});
        side = -side;
    }
}

} // namespace Ordova
