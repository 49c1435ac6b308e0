#include "engine/ui/Slider.h"
#include "engine/ui/Painter.h"
#include <algorithm>
#include <cmath>

namespace Engine {
namespace {
constexpr double Knob = 40, Groove = 10;
}

void Slider::SetValue(double value) {
    value = std::clamp(value, Least, Most);
    if (WholeNumbers) value = std::round(value);
    if (value == mValue) return;
    mValue = value;
    Changed(mValue);
}
void Slider::SetProperty(const std::string &name, const std::string &value) {
    if (name == "value")
        SetValue(std::stod(value));
    else
        Selectable::SetProperty(name, value);
}

void Slider::Follow(const Pointer &pointer) {
    const double x = ToInside(pointer.Position).x;
    SetValue(Lerp(Least, Most, (x - Knob / 2) / (Bounds().Width - Knob)));
}
void Slider::OnPointerClick(const Pointer &pointer) {
    Follow(pointer);
    Released();
}
bool Slider::OnMove(Direction way) {
    if (way == Direction::Up || way == Direction::Down) return false;
    const double step = WholeNumbers ? std::max(1., PadStep * (Most - Least)) : PadStep * (Most - Least);
    SetValue(mValue + (way == Direction::Right ? step : -step));
    Released();
    return true;
}

void Slider::OnDraw(Painter &painter) {
    const double y = Bounds().Height / 2, x = Share() * (Bounds().Width - Knob) + Knob / 2;
    const Rect groove{0, y - Groove / 2, Bounds().Width, Groove};
    painter.Box(groove, Colors().Fill, Groove / 2);
    painter.Box({0, groove.Y, x, Groove}, Colors().Tint, Groove / 2);
    painter.Shadow({x - Knob / 2, y - Knob / 2 + 3, Knob, Knob}, {0, 0, 0, 0.43f}, Knob / 2, 7);
    painter.Box({x - Knob / 2, y - Knob / 2, Knob, Knob}, Colors().Ink, Knob / 2);
}

} // namespace Engine
