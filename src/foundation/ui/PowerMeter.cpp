#include "foundation/ui/PowerMeter.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"

namespace Ordova {
using Engine::Color;
using Engine::Rect;

static constexpr double GrooveWidth = 22, End = 26;

double PowerMeter::Length() const {
    return Bounds().Height - 2 * End;
}

double PowerMeter::HeightOf(double value) const {
    return End + Length() * value;
}

void PowerMeter::OnDraw(Engine::Painter &painter) {
    Widget::OnDraw(painter);
    const Engine::StyleSheet &styles = World().Get<Engine::LayoutLibrary>().Styles();
    const Color low = styles.TintOf("meterLow"), middle = styles.TintOf("meterMiddle"),
                high = styles.TintOf("meterHigh");
    const double width = Bounds().Width, length = Length();
    if (Alarm > 0)
        painter.Box({0, 0, width, Bounds().Height}, Engine::Transparent, Engine::Transparent, width / 2,
                    {high.Faded(Alarm), 4});
    const Rect groove{(width - GrooveWidth) / 2, End, GrooveWidth, length};
    painter.Blend(groove, low.Faded(0.16), middle.Faded(0.16), high.Faded(0.16), GrooveWidth / 2);
    {
        const Engine::Painter::Clipped filled(painter, {0, 0, width, HeightOf(Value)});
        if (Value > 0) painter.Blend(groove, low, middle, high, GrooveWidth / 2);
    }
    const Color ink = Colors().Ink;
    if (ink.A <= 0) return;
    for (int i = 1; i < 8; ++i)
        for (double x : {8., width - 15}) painter.Box({x, HeightOf(i / 8.) - 1, 7, 2}, Colors().Edge, 1);
    if (Cap < 1) painter.Box({6, HeightOf(Cap) - 1.5, width - 12, 3}, middle, 1.5);
    const Rect handle{6, HeightOf(Value) - 13, width - 12, 26};
    painter.Shadow({handle.X, handle.Y + 4, handle.Width, handle.Height}, {0, 0, 0, 0.59f}, 13, 7);
    painter.Box(handle, ink, 13);
    const Color grip{0, 0, 0, 0.59f};
    if (!ShowsNumber) return painter.Box({handle.X + 14, handle.Y + 11.5, handle.Width - 28, 3}, grip, 1.5);
    const Engine::TextLayout number(std::to_string(std::lround(Value * 100)), {.Size = 22, .Weight = 800});
    const Engine::Vector2 baseline(handle.X + (handle.Width - number.Width) / 2, handle.Y + 21);
    painter.Letters(number.Lines[0], number.Size, baseline, grip);
}

} // namespace Ordova
