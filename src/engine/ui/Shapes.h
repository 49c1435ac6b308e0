#pragma once
#include "engine/math/Math.h"

// The interface measures in units of its canvas, which is mostly 1920 units wide. Rectangles count from the
// upper left corner of their parent, y down. Where the game asks for positions on the screen it gets pixels
// from the lower left corner, y up, as Input reports them.
namespace Engine {

struct Rect {
    double X = 0, Y = 0, Width = 0, Height = 0;

    double Right() const { return X + Width; }
    double Bottom() const { return Y + Height; }
    Vector2 Center() const { return {X + Width / 2, Y + Height / 2}; }
    bool Contains(Vector2 p) const { return p.x >= X && p.y >= Y && p.x < Right() && p.y < Bottom(); }
    Rect Inset(double x, double y) const { return {X + x, Y + y, Width - 2 * x, Height - 2 * y}; }
    bool operator==(const Rect &) const = default;
};

struct Edges {
    double Left = 0, Top = 0, Right = 0, Bottom = 0;
};

struct Color { // 0..1 each, as a painter names them (sRGB)
    float R = 0, G = 0, B = 0, A = 0;

    static constexpr Color Rgb(uint32_t hex) { // 0xRRGGBB
        return {(hex >> 16 & 255) / 255.f, (hex >> 8 & 255) / 255.f, (hex & 255) / 255.f, 1};
    }
    constexpr Color Faded(double share) const { return {R, G, B, float(A * share)}; }
    bool operator==(const Color &) const = default;
};
Color Lerp(Color a, Color b, double fraction);
inline constexpr Color White{1, 1, 1, 1}, Transparent{0, 0, 0, 0};

} // namespace Engine
