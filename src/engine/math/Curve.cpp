#include "engine/math/Curve.h"
#include "engine/math/Math.h"

namespace Engine {
double Curve::operator()(double at) const {
    const auto &k = mKeys;
    if (k.empty()) return 0;
    const double first = k.front().At, last = k.back().At;
    if (mOutside == Outside::Loop && last > first) at = first + Repeat(at - first, last - first);
    if (!(at > first)) return k.front().Value;
    if (at >= last) return k.back().Value;
    std::size_t i = 1;
    while (k[i].At <= at) ++i;
    const double width = k[i].At - k[i - 1].At, t = (at - k[i - 1].At) / width, u = 1 - t;
    const double a = Tangent(i - 1) * width, b = Tangent(i) * width;
    return u * u * ((1 + 2 * t) * k[i - 1].Value + t * a) + t * t * ((3 - 2 * t) * k[i].Value - u * b);
}
double Curve::Slope(std::size_t i) const {
    return (mKeys[i + 1].Value - mKeys[i].Value) / (mKeys[i + 1].At - mKeys[i].At);
}
double Curve::Tangent(std::size_t i) const { // harmonic mean of the slopes on both sides, flat at a turn
    if (i == 0) return Slope(0);
    if (i + 1 == mKeys.size()) return Slope(i - 1);
    const double a = Slope(i - 1), b = Slope(i);
    if (a * b <= 0) return 0;
    const double h = mKeys[i].At - mKeys[i - 1].At, g = mKeys[i + 1].At - mKeys[i].At;
    return 3 * (h + g) / ((2 * g + h) / a + (g + 2 * h) / b);
}
} // namespace Engine
