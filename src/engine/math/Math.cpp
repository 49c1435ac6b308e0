#include "engine/math/Math.h"
#include <algorithm>
#include <cmath>

namespace Engine {
double Clamp01(double x) {
    return std::clamp(x, 0., 1.);
}
double Lerp(double a, double b, double fraction) {
    return a + (b - a) * Clamp01(fraction);
}
double InverseLerp(double a, double b, double value) {
    return a == b ? 0 : Clamp01((value - a) / (b - a));
}
double LerpAngle(double a, double b, double fraction) {
    double way = Repeat(b - a, 360);
    if (way > 180) way -= 360;
    return a + way * Clamp01(fraction);
}
Vector3 Lerp(Vector3 a, Vector3 b, double fraction) {
    return a + (b - a) * Clamp01(fraction);
}
Quaternion Lerp(Quaternion a, Quaternion b, double fraction) {
    const double t = Clamp01(fraction);
    return glm::normalize(a * (1 - t) + b * (glm::dot(a, b) < 0 ? -t : t));
}
Quaternion Slerp(Quaternion a, Quaternion b, double fraction) {
    return glm::slerp(a, b, Clamp01(fraction));
}
double MoveTowards(double from, double to, double atMost) {
    return std::abs(to - from) <= atMost ? to : from + std::copysign(atMost, to - from);
}
Vector3 MoveTowards(Vector3 from, Vector3 to, double atMost) {
    const double way = Length(to - from);
    return way <= atMost || way == 0 ? to : from + (to - from) * (atMost / way);
}
double Repeat(double x, double length) {
    return x - std::floor(x / length) * length;
}

Vector3 Normalized(Vector3 v) {
    const double length = Length(v);
    return length > 0 ? v / length : Vector3(0);
}
double Angle(Vector3 a, Vector3 b) {
    const double lengths = Length(a) * Length(b);
    return lengths > 0 ? std::acos(std::clamp(glm::dot(a, b) / lengths, -1., 1.)) * RadiansToDegrees : 0;
}
double SignedAngle(Vector3 from, Vector3 to, Vector3 axis) {
    const double angle = Angle(from, to);
    return glm::dot(glm::cross(from, to), axis) < 0 ? -angle : angle;
}

Quaternion AngleAxis(double degrees, Vector3 axis) {
    return glm::angleAxis(degrees * DegreesToRadians, Normalized(axis));
}
Quaternion FromEuler(Vector3 d) {
    return AngleAxis(d.y, Up) * AngleAxis(d.x, Right) * AngleAxis(d.z, Forward);
}
Vector3 ToEuler(Quaternion q) {
    const glm::dmat3 m = glm::mat3_cast(q); // columns: where right, up and forward point
    const double sinPitch = std::clamp(-m[2].y, -1., 1.);
    Vector3 angles{std::asin(sinPitch), 0, 0};
    if (std::abs(sinPitch) < 1 - 1e-9) {
        angles.y = std::atan2(m[2].x, m[2].z);
        angles.z = std::atan2(m[0].y, m[1].y);
    } else // straight up or down: all turning about the vertical counts as yaw
        angles.y = std::atan2(-m[0].z, m[0].x);
    for (int i = 0; i < 3; ++i) angles[i] = Repeat(angles[i] * RadiansToDegrees, 360);
    return angles;
}
Quaternion LookRotation(Vector3 forward, Vector3 up) {
    const Vector3 z = Normalized(forward);
    if (z == Vector3(0)) return NoRotation;
    Vector3 x = Normalized(glm::cross(up, z));
    if (x == Vector3(0)) x = Right;
    return glm::quat_cast(glm::dmat3(x, glm::cross(z, x), z));
}
} // namespace Engine
