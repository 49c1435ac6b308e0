#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

// Left-handed space: x right, y up, z forward. A yaw of +90 degrees turns +z into +x. Angles are in degrees.
// Everything simulates in double; only the renderer narrows to float, and mirrors once in its view.
namespace Engine {
using Vector2 = glm::dvec2;
using Vector3 = glm::dvec3;
using Vector4 = glm::dvec4;
using Quaternion = glm::dquat; // glm's constructor takes w first
using Matrix4 = glm::dmat4;

constexpr double Pi = 3.14159265358979323846;
constexpr double DegreesToRadians = Pi / 180, RadiansToDegrees = 180 / Pi;
inline const Vector3 Up{0, 1, 0}, Down{0, -1, 0}, Right{1, 0, 0}, Forward{0, 0, 1};
inline const Quaternion NoRotation{1, 0, 0, 0};

// All fractions are clamped to 0..1.
double Clamp01(double x);
double Lerp(double a, double b, double fraction);
double InverseLerp(double a, double b, double value);  // 0 when a equals b
double LerpAngle(double a, double b, double fraction); // the short way round
Vector3 Lerp(Vector3 a, Vector3 b, double fraction);
Quaternion Lerp(Quaternion a, Quaternion b, double fraction); // normalised, along the short arc
Quaternion Slerp(Quaternion a, Quaternion b, double fraction);
double MoveTowards(double from, double to, double atMost);
Vector3 MoveTowards(Vector3 from, Vector3 to, double atMost);
double Repeat(double x, double length); // into 0..length

inline double LengthSquared(Vector3 v) {
    return glm::dot(v, v);
}
inline double Length(Vector3 v) {
    return std::sqrt(glm::dot(v, v));
}
Vector3 Normalized(Vector3 v);                              // a zero vector stays zero
double Angle(Vector3 a, Vector3 b);                         // 0..180; 0 when either is zero
double SignedAngle(Vector3 from, Vector3 to, Vector3 axis); // sign of (from x to) . axis

Quaternion FromEuler(Vector3 degrees); // turned about z, then x, then y
Vector3 ToEuler(Quaternion q);         // each 0..360
Quaternion AngleAxis(double degrees, Vector3 axis);
Quaternion LookRotation(Vector3 forward, Vector3 up = Up); // none for a zero direction

} // namespace Engine
