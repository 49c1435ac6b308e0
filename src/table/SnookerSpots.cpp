#include "table/SnookerSpots.h"
#include <algorithm>
#include <numeric>

namespace Ordova {
using Engine::Vector3;
static constexpr double Gap = 0.01; // units between a ball that is put back and its neighbour

std::vector<Vector3> SnookerSpots::Assign(std::span<const Colour> colours, std::vector<Vector3> taken) const {
    std::vector<Vector3> places;
    for (const Colour &colour : colours) places.push_back(colour.Spot);
    std::vector<size_t> byValue(colours.size()), displaced;
    std::iota(byValue.begin(), byValue.end(), 0);
    std::ranges::sort(byValue, std::greater(), [&](size_t i) { return colours[i].Value; });
    const std::vector<Vector3> lying = taken;
    for (const size_t i : byValue)
        if (colours[i].IsDue)
            IsFree(colours[i].Spot, lying) ? taken.push_back(colours[i].Spot) : displaced.push_back(i);
    for (const size_t i : displaced) {
        const auto free =
            std::ranges::find_if(byValue, [&](size_t s) { return IsFree(colours[s].Spot, taken); });
        places[i] = free != byValue.end() ? colours[*free].Spot : Near(colours[i].Spot, taken);
        taken.push_back(places[i]);
    }
    return places;
}
bool SnookerSpots::IsFree(Vector3 place, const std::vector<Vector3> &taken) const {
    return std::ranges::none_of(taken, [&](Vector3 ball) {
        return Engine::LengthSquared({ball.x - place.x, 0, ball.z - place.z}) < 4 * BallRadius * BallRadius;
    });
}
// The nearest free place touches, all but the gap, one of the balls that are in the way.
Vector3 SnookerSpots::Near(Vector3 spot, const std::vector<Vector3> &taken) const {
    const double apart = 2 * BallRadius + Gap;
    for (const double way : {1., -1.}) {
        std::vector<double> distances;
        for (const Vector3 &ball : taken)
            if (const double aside = ball.z - spot.z; std::abs(aside) < apart)
                distances.push_back((ball.x - spot.x) * way + std::sqrt(apart * apart - aside * aside));
        std::ranges::sort(distances);
        for (const double distance : distances) {
            const Vector3 place{spot.x + distance * way, spot.y, spot.z};
            if (distance >= 0 && std::abs(place.x) <= TopCushion - BallRadius && IsFree(place, taken))
                return place;
        }
    }
    return spot;
}
} // namespace Ordova
