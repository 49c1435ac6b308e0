#pragma once
#include "engine/core/Transform.h"
#include "engine/math/Random.h"
#include "foundation/FormatText.h"
#include <map>
#include <string>
#include <string_view>

namespace Engine {
class Text;
}
namespace Ordova {

// Angles turn as the engine's do: about y, +90 degrees turn +z into +x.
namespace TransformExtensions {
inline Engine::Vector3 Get2DPosition(Engine::Vector3 position) {
    return {position.x, 0, position.z};
}
inline Engine::Vector3 RotateXDegree(Engine::Vector3 v, double degrees) {
    return Engine::AngleAxis(degrees, Engine::Right) * v;
}
inline Engine::Vector3 RotateYDegree(Engine::Vector3 v, double degrees) {
    return Engine::AngleAxis(degrees, Engine::Up) * v;
}
inline Engine::Vector3 RotateZDegree(Engine::Vector3 v, double degrees) {
    return Engine::AngleAxis(degrees, Engine::Forward) * v;
}

// One coordinate of the place in the world.
void SetX(Engine::Transform &transform, double value);
void SetY(Engine::Transform &transform, double value);
void SetZ(Engine::Transform &transform, double value);

// For logs: "1.5, 0, -2", with all digits that count.
std::string ToLongString(Engine::Vector3 vector);
std::string ToLongString(Engine::Quaternion rotation); // x, y, z, w
} // namespace TransformExtensions

namespace OtherExtensions {
// Without the blanks at both ends.
std::string_view Trim(std::string_view value);

// The same in every language: for names of files, not for what people read.
std::string ToLower(std::string_view value);

// Texts are in the order of a language when their keys are: "elif" before "Finn". The culture is such as
// "tr-TR".
std::string SortKey(std::string_view value, const std::string &culture);

// The first maxLength characters, followed by ch if anything was cut. A letter keeps its accents.
std::string Truncate(std::string_view value, int maxLength, std::string_view ch = "");

// Cuts a number's text to this many decimals, without rounding.
std::string_view TrimEndNumber(std::string_view number, int decimals);

// Each element and a blank after it.
template <class List>
std::string ToSeperatedString(const List &list) {
    std::string text;
    for (const auto &element : list) text += FormatText("{0} ", element);
    return text;
}

// How wide a label would be with this text, in canvas units.
double GetTextWidth(const Engine::Text &label, const std::string &text);

// Where value lies between start1 and stop1, carried over to start2..stop2. Never beyond them.
inline double Map(double value, double start1, double stop1, double start2, double stop2) {
    return Engine::Lerp(start2, stop2, Engine::InverseLerp(start1, stop1, value));
}

// The value and so many percent of it on top. Whole numbers drop the rest.
template <class T>
constexpr T PercentValue(T value, T percent) {
    return value + value * percent / 100;
}

// Does the variable hold all bits of the value?
template <class T>
constexpr bool HasFlag(T variable, T value) {
    return (int(variable) & int(value)) == int(value);
}

template <class List>
void Shuffle(List &list) {
    for (int last = int(std::size(list)) - 1; last > 0; --last)
        std::swap(list[last], list[Engine::Random::Range(0, last + 1)]);
}

// The country whose flag stands for a language, "TR" for "Turkish"; "US" when there is none.
std::string_view ToCountryCode(std::string_view language);

// For HTTP requests with a name and a password.
std::string CreateAuthorization(const std::string &userName, const std::string &password);
void AddAuthorizationHeader(std::map<std::string, std::string> &headers, const std::string &userName,
                            const std::string &password);
} // namespace OtherExtensions

} // namespace Ordova
