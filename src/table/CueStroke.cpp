#include "table/CueStroke.h"
#include <algorithm>

namespace Ordova {
CueStroke::Impulses CueStroke::Of(const OrdovaNetwork::HitBallData &shot, double ballRadius) const {
    const auto &[direction, hit, power] = shot;
    const double follow = VerticalUpTorque * VerticalUpTorqueMultiplier * hit.y,
                 draw = std::max(VerticalDownTorque * hit.y, -MostDraw * ballRadius),
                 upright = power * (hit.y > 0 ? follow : draw);
    const double side = power * HorizontalTorque * HorizontalTorqueMultiplier;
    return {direction * power, {upright * direction.z, -side * hit.x, -upright * direction.x}};
}
} // namespace Ordova
