#include "foundation/ui/BallImage.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"

namespace Ordova {
using Engine::Color;
using Engine::Rect;

void BallImage::SetProperty(const std::string &name, const std::string &value) {
    if (name == "number")
        Number = std::stoi(value);
    else if (name == "potted")
        Potted = value != "0";
    else if (name == "next")
        Next = value != "0";
    else
        Widget::SetProperty(name, value);
}

void BallImage::DrawBall(Engine::Painter &painter, const Rect &box, int number, Color plain,
                         const Engine::StyleSheet &styles) {
    const double size = box.Width;
    painter.Shadow({box.X, box.Y + size * 0.08, size, size}, {0, 0, 0, 0.47f}, size / 2, size * 0.1);
    const bool striped = number > 8;
    const Color color = number ? styles.TintOf("pool" + std::to_string((number - 1) % 8 + 1)) : plain;
    painter.Sphere(box, color, number > 0, striped);
    if (number) painter.Label(std::to_string(number), box, size * 0.42, 800, Color::Rgb(0x1a1a1c));
}

void BallImage::OnDraw(Engine::Painter &painter) {
    const Rect box{0, 0, Bounds().Width, Bounds().Height};
    if (Potted) return painter.Box(box, Colors().Fill, Colors().Fill, box.Width / 2, {Colors().Edge});
    const Engine::StyleSheet &styles = World().Get<Engine::LayoutLibrary>().Styles();
    if (Next) painter.Ring(box.Inset(-7, -7), styles.TintOf("ballNext").Faded(RingAlpha), 4);
    DrawBall(painter, box, Number, Colors().Tint, styles);
}

} // namespace Ordova
