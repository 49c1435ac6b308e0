#include "foundation/ui/CoinImage.h"
#include "engine/ui/Painter.h"

namespace Ordova {

void CoinImage::OnDraw(Engine::Painter &painter) {
    const Engine::Rect box{0, 0, Bounds().Width, Bounds().Height},
        inner = box.Inset(box.Width * 0.2, box.Width * 0.2);
    painter.Box(box, Colors().Fill, Colors().Fill2, box.Width / 2, {Colors().Edge, 2});
    painter.Box(inner, Colors().Fill2, Colors().Fill, inner.Width / 2, {Colors().Edge, 1.5});
}

} // namespace Ordova
