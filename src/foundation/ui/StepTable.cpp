#include "foundation/ui/StepTable.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"
#include "foundation/ui/BallImage.h"

namespace Ordova {

void StepTable::OnDraw(Engine::Painter &painter) {
    Image::OnDraw(painter);
    const Engine::StyleSheet &styles = World().Get<Engine::LayoutLibrary>().Styles();
    const double size = BallSize * Bounds().Width;
    for (const Ball &ball : Balls)
        BallImage::DrawBall(painter,
                            {ball.Place.x * Bounds().Width - size / 2,
                             ball.Place.y * Bounds().Height - size / 2, size, size},
                            ball.Number, styles.TintOf(ball.Colour), styles);
}

} // namespace Ordova
