#include "table/CueStroke.h"

namespace Ordova {
CueStroke::Impulses CueStroke::Of(const OrdovaNetwork::HitBallData &shot) const {
    const auto &[direction, hit, power] = shot;
    const double upright =
        power * (hit.y > 0 ? VerticalUpTorque * VerticalUpTorqueMultiplier : VerticalDownTorque);
    const double side = power * HorizontalTorque * HorizontalTorqueMultiplier;
    return {direction * power,
            {upright * direction.z * hit.y, -side * hit.x, -upright * direction.x * hit.y}};
}
} // namespace Ordova
