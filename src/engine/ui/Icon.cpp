#include "engine/ui/Icon.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"

namespace Engine {
namespace {
constexpr double UsualSize = 36;
}

void Icon::SetSign(const std::string &name) {
    mShape = World().Get<LayoutLibrary>().FindIcon(name);
}
void Icon::SetProperty(const std::string &name, const std::string &value) {
    if (name == "icon")
        SetSign(value);
    else
        Widget::SetProperty(name, value);
}
Vector2 Icon::ContentSize(double) {
    return Vector2(Style().IconSize.value_or(UsualSize));
}
void Icon::OnDraw(Painter &painter) {
    Widget::OnDraw(painter);
    if (mShape)
        painter.Icon(*mShape, {Bounds().Width / 2, Bounds().Height / 2}, Style().IconSize.value_or(UsualSize),
                     Colors().Ink);
}

} // namespace Engine
