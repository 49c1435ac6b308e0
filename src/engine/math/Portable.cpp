#include "engine/math/Portable.h"
#include "engine/math/Math.h"
#include <algorithm>

namespace Engine::Portable {
// Power series of the sine, for angles up to 45 degrees.
static double SinSeries(double x) {
    const double square = x * x;
    double sum = 0;
    for (int n = 17; n > 1; n -= 2) sum = (1 + sum) * -square / (n * (n - 1));
    return x * (1 + sum);
}
static double CosSeries(double x) {
    const double square = x * x;
    double sum = 0;
    for (int n = 18; n > 0; n -= 2) sum = (1 + sum) * -square / (n * (n - 1));
    return 1 + sum;
}

double Sin(double degrees) {
    const double quarters = std::floor(degrees / 90 + 0.5);
    const double rest = (degrees - quarters * 90) * DegreesToRadians;
    switch (int(quarters) & 3) {
    case 0: return SinSeries(rest);
    case 1: return CosSeries(rest);
    case 2: return -SinSeries(rest);
    default: return -CosSeries(rest);
    }
}
double Cos(double degrees) {
    return Sin(degrees + 90);
}
double Acos(double cosine) {
    if (cosine < 0) return 180 - Acos(-cosine);
    const double c = std::min(cosine, 1.);
    // Halve the angle three times: its tangent is then small enough for the series of the arc tangent.
    double x = std::sqrt((1 - c) * (1 + c)), y = c; // a point at that angle, on the circle of radius 1
    for (int i = 0; i < 3; ++i) {
        y += 1;
        const double length = std::sqrt(x * x + y * y);
        x /= length;
        y /= length;
    }
    const double t = x / y, square = t * t;
    double sum = 0;
    for (int n = 25; n > 1; n -= 2) sum = (1. / n + sum) * -square;
    return t * (1 + sum) * 8 * RadiansToDegrees;
}
} // namespace Engine::Portable
