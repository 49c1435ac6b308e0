#include "foundation/ui/SpinBall.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"

namespace Ordova {
using Engine::Color;
using Engine::Rect;

static constexpr double UsableShare = 0.905, LargeDot = 72;

double SpinBall::Radius() const {
    return Bounds().Width / 2 - (IsLarge() ? 0 : Dish);
}

void SpinBall::OnDraw(Engine::Painter &painter) {
    Widget::OnDraw(painter);
    const Engine::StyleSheet &styles = World().Get<Engine::LayoutLibrary>().Styles();
    const double radius = Radius(), x = Bounds().Width / 2, y = Bounds().Height / 2;
    auto circle = [x, y](double r) { return Rect{x - r, y - r, 2 * r, 2 * r}; };
    painter.Sphere(circle(radius), styles.TintOf("white"));
    if (IsLarge()) {
        const Color guide = styles.TintOf("spinGuide");
        const double reach = radius * UsableShare;
        for (double share : {UsableShare, 0.6, 0.3}) painter.Ring(circle(radius * share), guide, 2);
        painter.Box({x - reach, y - 1, 2 * reach, 2}, guide);
        painter.Box({x - 1, y - reach, 2, 2 * reach}, guide);
    }
    const double size = IsLarge() ? LargeDot : Bounds().Width * 0.15;
    const Rect dot{x + Dot.x - size / 2, y - Dot.y - size / 2, size, size};
    painter.Shadow({dot.X, dot.Y + size * 0.08, size, size}, {0, 0, 0, 0.4f}, size / 2, size * 0.12);
    painter.Box(dot, Colors().Tint, Colors().Tint, size / 2,
                {IsLarge() ? Color{1, 1, 1, 0.8f} : Engine::Transparent, 5});
}

} // namespace Ordova
