#include "foundation/ui/StepTable.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"
#include "foundation/ui/BallImage.h"
#include <algorithm>

namespace Ordova {

void StepTable::OnDraw(Engine::Painter &painter) {
    Image::OnDraw(painter);
    const Engine::PicturePtr &table = Shown();
    if (!table) return;
    // It fills the widget, so that one of its sides may be cut.
    const double width = Bounds().Width, height = Bounds().Height,
                 wider = double(table->Width) / table->Height * height / width;
    const Engine::Vector2 scale(width * std::max(1., wider), height * std::max(1., 1 / wider));
    const Engine::StyleSheet &styles = World().Get<Engine::LayoutLibrary>().Styles();
    const double size = BallSize * width;
    for (const Ball &ball : Balls)
        BallImage::DrawBall(painter,
                            {width / 2 + (ball.Place.x - 0.5) * scale.x - size / 2,
                             height / 2 + (ball.Place.y - 0.5) * scale.y - size / 2, size, size},
                            ball.Number, styles.TintOf(ball.Colour), styles);
}

} // namespace Ordova
