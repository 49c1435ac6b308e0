#include "engine/ui/Switch.h"
#include "engine/ui/Painter.h"

namespace Engine {
namespace {
constexpr double SlideTime = 0.14, Edge = 6;
}

void Switch::OnDraw(Painter &painter) {
    Toggle::OnDraw(painter);
    const double goal = On ? 1 : 0;
    mKnob = mKnob < 0 ? goal : MoveTowards(mKnob, goal, painter.Seconds / SlideTime);
    const double size = Bounds().Height - 2 * Edge, way = Bounds().Width - size - 2 * Edge;
    const double eased = mKnob * mKnob * (3 - 2 * mKnob);
    const Rect knob{Edge + eased * way, Edge, size, size};
    painter.Shadow({knob.X, knob.Y + 2, size, size}, {0, 0, 0, 0.35f}, size / 2, 5);
    painter.Box(knob, Colors().Ink, size / 2);
}

} // namespace Engine
