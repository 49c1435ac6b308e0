#include "engine/ui/Image.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"
#include <cmath>

namespace Engine {

void Image::SetProperty(const std::string &name, const std::string &value) {
    if (name == "picture")
        SetFile(value);
    else if (name == "whole")
        Whole = value != "0";
    else
        Widget::SetProperty(name, value);
}
void Image::SetFile(std::string file) {
    mFile = std::move(file);
    mFromFile = nullptr;
    Refresh();
}
const PicturePtr &Image::Shown() {
    if (Picture) return Picture;
    if (!mFromFile && !mFile.empty()) {
        mFromFile = World().Get<LayoutLibrary>().Pictures.Find(mFile);
        if (mFromFile) Refresh(); // it has a size now
    }
    return mFromFile;
}
Vector2 Image::ContentSize(double) {
    const PicturePtr &picture = Shown();
    return picture ? Vector2(picture->Width, picture->Height) : Vector2(0);
}

void Image::OnDraw(Painter &painter) {
    Widget::OnDraw(painter);
    const PicturePtr &picture = Shown();
    if (!picture || Amount <= 0) return;
    Rect box{0, 0, Bounds().Width, Bounds().Height}, part = Part;
    const double shape = std::abs(part.Width * picture->Width) / std::abs(part.Height * picture->Height);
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
    painter.Image(box, picture, part, Tint, Style().Radius.value_or(0), Grey);
}

} // namespace Engine
