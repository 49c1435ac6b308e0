#include "engine/ui/Bar.h"
#include "engine/ui/Painter.h"
#include <algorithm>

namespace Engine {

void Bar::SetProperty(const std::string &name, const std::string &value) {
    if (name == "value")
        Value = std::stod(value);
    else
        Widget::SetProperty(name, value);
}

void Bar::OnDraw(Painter &painter) {
    const Rect whole{0, 0, Bounds().Width, Bounds().Height};
    painter.Box(whole, Colors().Fill, whole.Height / 2);
    if (Value <= 0) return;
    const double length = std::max(whole.Height, painter.Whole(Clamp01(Value) * whole.Width));
    painter.Box({Place.Reversed ? whole.Width - length : 0, 0, length, whole.Height}, Colors().Tint,
                whole.Height / 2);
}

} // namespace Engine
