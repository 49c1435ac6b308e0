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
    for (int i = 1; i < 8; ++i)
        for (double x : {8., width - 15}) painter.Box({x, HeightOf(i / 8.) - 1, 7, 2}, Colors().Edge, 1);
    if (!ShowsNumber) DrawCue(painter);
    if (Cap < 1) painter.Box({6, HeightOf(Cap) - 1.5, width - 12, 3}, Colors().Tint, 1.5);
    if (ShowsNumber) DrawHandle(painter);
}

void PowerMeter::DrawCue(Engine::Painter &painter) const {
    const double width = Bounds().Width, height = Bounds().Height, inside = 3;
    const Engine::Painter::Clipped groove(painter, {0, 0, width, height - inside}, {0, 0, 0, End});
    const double size = height - End, thick = Cue ? size * Cue->Width / Cue->Height : 0;
    painter.Image({(width - thick) / 2, HeightOf(Value), thick, size}, Cue, {0, 0, 1, 1}, Engine::White);
}

void PowerMeter::DrawHandle(Engine::Painter &painter) const {
    const Rect handle{6, HeightOf(Value) - 13, Bounds().Width - 12, 26};
    painter.Shadow({handle.X, handle.Y + 4, handle.Width, handle.Height}, {0, 0, 0, 0.59f}, 13, 7);
    painter.Box(handle, Colors().Ink, 13);
    const double size = std::min(22., handle.Width * 0.45); // "100" has room in the narrow one, too
    painter.Label(std::to_string(std::lround(Value * 100)), handle, size, 800, {0, 0, 0, 0.59f});
}

} // namespace Ordova
