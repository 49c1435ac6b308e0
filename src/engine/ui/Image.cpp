#include "engine/ui/Image.h"
#include "engine/ui/Painter.h"
#include <cmath>

namespace Engine {

void Image::SetProperty(const std::string &name, const std::string &value) {
    if (name == "whole")
        Whole = value != "0";
    else
        Widget::SetProperty(name, value);
}
Vector2 Image::ContentSize(double) {
    return Picture ? Vector2(Picture->Width, Picture->Height) : Vector2(0);
}

void Image::OnDraw(Painter &painter) {
    Widget::OnDraw(painter);
    if (!Picture || Amount <= 0) return;
    Rect box{0, 0, Bounds().Width, Bounds().Height}, part = Part;
    const double shape = std::abs(part.Width * Picture->Width) / std::abs(part.Height * Picture->Height);
    const double wider = shape * box.Height / box.Width; // above 1: the picture is the wider one
    if (Whole && wider > 1)
        box = box.Inset(0, (box.Height - box.Height / wider) / 2);
    else if (Whole)
        box = box.Inset((box.Width - box.Width * wider) / 2, 0);
    else if (wider > 1)
        part = part.Inset(part.Width * (1 - 1 / wider) / 2, 0);
    else
        part = part.Inset(0, part.Height * (1 - wider) / 2);

    const Rect shown = FillWay == Fill::Right ? Rect{box.X, box.Y, box.Width * Amount, box.Height}
                       : FillWay == Fill::Left
                           ? Rect{box.X + box.Width * (1 - Amount), box.Y, box.Width * Amount, box.Height}
                       : FillWay == Fill::Down
                           ? Rect{box.X, box.Y, box.Width, box.Height * Amount}
                           : Rect{box.X, box.Y + box.Height * (1 - Amount), box.Width, box.Height * Amount};
    std::optional<Painter::Clipped> clipped;
    if (Amount < 1) clipped.emplace(painter, shown);
    painter.Image(box, Picture, part, Tint, Style().Radius.value_or(0), Grey);
}

} // namespace Engine
