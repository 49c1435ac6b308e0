#include "foundation/ui/Sparks.h"
#include "engine/core/World.h"
#include "engine/ui/Painter.h"
#include <cmath>

namespace Ordova {

void Sparks::Burst() {
    mBegan = World().RealTime();
}

void Sparks::OnDraw(Engine::Painter &painter) {
    constexpr int count = 44;
    constexpr double shortest = 0.6, longest = 1.2; // seconds that one lives
    constexpr double start = 0.4;                   // of the way to the edge
    constexpr double size = 13, fall = 0.16;        // canvas units; of the way, at the end
    if (!mBegan) return;
    const double age = World().RealTime() - *mBegan;
    if (age > longest) return mBegan.reset();
    const double far = std::min(Bounds().Width, Bounds().Height) / 2;
    const Engine::Vector2 middle(Bounds().Width / 2, Bounds().Height / 2);
    for (int i = 0; i < count; ++i) {
        const double chance = std::fmod(i * 0.7548776662, 1), other = std::fmod(i * 0.5698402910, 1);
        const double t = age / Engine::Lerp(shortest, longest, chance);
        if (t >= 1) continue;
        const double angle = 2 * Engine::Pi * (i + other) / count;
        const double way = far * Engine::Lerp(start, 0.6 + 0.4 * other, 1 - (1 - t) * (1 - t));
        const double wide = size * (0.5 + 0.5 * chance) * (1 - t);
        const Engine::Vector2 at = middle + way * Engine::Vector2(std::cos(angle), std::sin(angle));
        painter.Box({at.x - wide / 2, at.y - wide / 2 + far * fall * t * t, wide, wide},
                    Colors().Tint.Faded(1 - t * t), wide / 2);
    }
}

} // namespace Ordova
