#include "foundation/ui/CoinImage.h"

namespace Ordova {

void CoinImage::SetProperty(const std::string &name, const std::string &value) {
    if (name == "chip")
        IsChip = value != "0";
    else
        Image::SetProperty(name, value);
}

void CoinImage::OnDraw(Engine::Painter &painter) {
    if (mShowsChip != IsChip) SetFile(IsChip ? "chip-small.png" : "gold-small.png");
    mShowsChip = IsChip;
    Image::OnDraw(painter);
}

} // namespace Ordova
