/*
 * Turns what a widget draws, in its own units, into records of pixels for the draw list. Boxes,
 * rings, pictures and letters end in Add, which applies the place, alpha, clip and fade as they
 * stand at that moment, so these must be set before the call. Texts and icons are first taken
 * apart into letters or boxes. A Clipped scope narrows the shared clip and puts the former one
 * back when it ends, so scopes have to end in the reverse order of their beginning.
 */
#include "engine/ui/Painter.h"
#include "engine/ui/Fonts.h"
#include <algorithm>
#include <cmath>

namespace Engine {
namespace {
DrawList::Bytes ToBytes(Color color, double alpha) {
    auto byte = [](double x) { return uint8_t(std::lround(Clamp01(x) * 255)); };
    return {byte(color.R), byte(color.G), byte(color.B), byte(color.A * alpha)};
}
} // namespace

// Undoes operator(): turns back, then divides by the squared scale, because Cos and Sin carry the
// scale once and multiplying by them brings it in again. With Cos 2, Sin 0 and Origin (10, 0),
// pixel (30, 0) gives 2 * 20 / 4 = 10. A place shrunk to nothing has no way back and gives a point
// far off.
Vector2 Painter::Place::Back(Vector2 pixel) const {
    const Vector2 d = pixel - Origin;
    const double scale = Cos * Cos + Sin * Sin;
    if (scale == 0) return {-1e9, -1e9};
    return {(Cos * d.x + Sin * d.y) / scale, (Cos * d.y - Sin * d.x) / scale};
}
// Turns add up and scales multiply, as with complex numbers. The offset is measured in this place,
// so it goes through it before it becomes the new origin.
Painter::Place Painter::Place::Then(Vector2 offset, double cos, double sin) const {
    return {Cos * cos - Sin * sin, Sin * cos + Cos * sin, (*this)(offset)};
}

Painter::Painter(DrawList &list, double pixelsPerUnit, double seconds)
    : Seconds(seconds), Here{pixelsPerUnit, 0, {0, 0}}, mList(list), mScale(pixelsPerUnit),
      mClip{0, 0, double(list.Width), double(list.Height)} {}

void Painter::Add(DrawList::Shape shape, const Rect &box, const Surface &surface, const Rect &source,
                  const PicturePtr &picture) {
    const double scale = std::hypot(Here.Cos, Here.Sin);
    if (scale == 0 || Alpha <= 0) return;
    const Vector2 center = Here(box.Center());
    // Room for the blur: a soft box grows by its softness on every side.
    const bool soft = shape == DrawList::Box && surface.Softness > 0;
    const double grown = soft ? surface.Softness : 0;
    DrawList::Record record{};
    record.CenterX = float(center.x);
    record.CenterY = float(center.y);
    record.HalfWidth = float((box.Width / 2 + grown) * scale);
    record.HalfHeight = float((box.Height / 2 + grown) * scale);
    record.Cos = float(Here.Cos / scale);
    record.Sin = float(Here.Sin / scale);
    record.Source[0] = float(source.X);
    record.Source[1] = float(source.Y);
    record.Source[2] = float(source.Right());
    record.Source[3] = float(source.Bottom());
    record.Top = ToBytes(surface.Top, Alpha);
    record.Bottom = ToBytes(surface.Bottom, Alpha);
    record.Edge = ToBytes(surface.Edge, Alpha);
    // Radius, EdgeWidth and Softness hold lengths for some shapes and plain numbers for others,
    // such as a ring's share or a sphere's flags, and just the lengths may be scaled. At 2 pixels
    // a unit a box's radius of 10 becomes 20, while a ring's share of 0.5 stays 0.5.
    const bool sized = shape == DrawList::Box || shape == DrawList::Image;
    const bool edged = (shape == DrawList::Box && surface.EdgeWidth > 0) || shape == DrawList::Ring;
    record.Radius = float(surface.Radius * (sized ? scale : 1));
    record.EdgeWidth = float(surface.EdgeWidth * (edged ? scale : 1));
    record.Softness = float(surface.Softness * (sized ? scale : 1));
    record.Kind = shape;
    std::copy_n(&mClip.Left, 4, record.Clip);
    std::copy_n(&mFade.Left, 4, record.Fade);
    mList.Add(record, picture);
}

void Painter::Box(const Rect &box, Color top, Color bottom, double radius, Border border) {
    const double edge = border.Color.A > 0 ? border.Width : 0;
    if (top.A > 0 || bottom.A > 0 || edge > 0)
        Add(DrawList::Box, box, {top, bottom, border.Color, radius, edge});
}
void Painter::Blend(const Rect &box, Color top, Color middle, Color bottom, double radius) {
    Add(DrawList::Box, box, {top, bottom, middle, radius, -1});
}
void Painter::Shadow(const Rect &box, Color color, double radius, double softness) {
    Add(DrawList::Box, box, {color, color, {}, radius, 0, softness});
}
void Painter::Ring(const Rect &box, Color color, double width, double share) {
    if (share > 0) Add(DrawList::Ring, box, {color, color, {}, 0, width, share});
}
void Painter::Sphere(const Rect &box, Color color, bool spot, bool ends) {
    Add(DrawList::Sphere, box, {color, color, {}, spot ? 1. : 0, ends ? 1. : 0});
}
void Painter::Image(const Rect &box, const PicturePtr &picture, const Rect &part, Color tint, double radius,
                    bool grey) {
    if (picture) Add(DrawList::Image, box, {tint, tint, {}, radius, grey ? 1. : 0}, part, picture);
}

void Painter::Letters(const TextLayout::Line &line, double size, Vector2 baseline, Color ink) {
    // Sizes go in steps of a quarter pixel, so that text that grows slowly asks the atlas for
    // fewer different cells: 22.6 pixels become 22.5.
    const double pixels = std::round(size * mScale * 4) / 4, toUnits = 1 / mScale;
    const bool straight = Here.Sin == 0 && std::abs(Here.Cos - mScale) < 1e-9;
    const double y = straight ? std::round(Here(baseline).y) : 0;
    for (const TextLayout::Glyph &glyph : line.Glyphs) {
        const Vector2 place{baseline.x + glyph.X, baseline.y - glyph.Y};
        Vector2 pixel = Here(place);
        // Passed over before the atlas is asked for the letter. One is taken to reach at most two
        // sizes above its baseline and one below.
        if (straight && (pixel.x > mClip.Right || y - 2 * pixels > mClip.Bottom || y + pixels < mClip.Top))
            continue;
        // A fraction of 0.6 gives step 2 of 0 to 3. The cell is asked for with that shift, so the
        // box itself can start at a whole pixel.
        const int quarter = straight ? int((pixel.x - std::floor(pixel.x)) * 4) : 0;
        const GlyphAtlas::Cell cell = mList.Letters.Find(glyph.Face, glyph.Id, pixels, quarter);
        if (!cell.Width) continue;
        Rect box{place.x + cell.Left * toUnits, place.y - cell.Top * toUnits, cell.Width * toUnits,
                 cell.Height * toUnits};
        if (straight) { // whole pixels, so that it stays sharp
            // Add puts the box through Here again, so the corner rounded in pixels is first taken
            // back to units.
            const Vector2 corner =
                Here.Back({std::floor(pixel.x) + cell.Left, y - std::round(glyph.Y * mScale) - cell.Top});
            box.X = corner.x;
            box.Y = corner.y;
        }
        const Color color = glyph.Ink.A > 0 ? Color(glyph.Ink.Faded(ink.A)) : ink;
        Add(DrawList::Letter, box, {color, color, {}},
            {double(cell.X), double(cell.Y), double(cell.Width), double(cell.Height)});
    }
}

void Painter::Label(std::string_view text, const Rect &box, double size, int weight, Color ink) {
    TextLayout::Request request;
    request.Size = size;
    request.Weight = weight;
    const TextLayout layout(text, request);
    Letters(layout.Lines[0], size,
            {box.X + (box.Width - layout.Width) / 2, box.Y + box.Height / 2 + size * 0.362}, ink);
}

void Painter::Icon(const IconShape &icon, Vector2 center, double size, Color ink) {
    const Vector2 corner = center - Vector2(size / 2);
    if (icon.Letter) {
        // The font's square, not the ink, is centred, so that icons in a column line up.
        TextLayout::Line line;
        Fonts &fonts = Fonts::Shared();
        line.Glyphs.push_back({fonts.IconFace(), fonts.IconGlyph(icon.Letter), 0, 0, Transparent});
        return Letters(line, size, {corner.x, corner.y + size * 0.875}, ink);
    }
    for (const Rect &box : icon.Boxes) {
        const Rect place{corner.x + box.X * size, corner.y + box.Y * size, box.Width * size,
                         box.Height * size};
        if (&box == &icon.Boxes[0])
            Box(place, Transparent, Transparent, size * (box.Height == box.Width ? 0.28 : 0.08),
                {ink, size * 0.08});
        else
            Box(place, ink, size * 0.08);
    }
}

bool Painter::Sees(const Rect &box) const {
    const Vector2 corners[] = {Here({box.X, box.Y}), Here({box.Right(), box.Y}), Here({box.X, box.Bottom()}),
                               Here({box.Right(), box.Bottom()})};
    // Compares the upright rectangle around the four corners, so a turned box may count as seen
    // though just that rectangle touches the clip. It errs towards drawing too much.
    Vector2 least = corners[0], most = corners[0];
    for (const Vector2 &corner : corners) {
        least = glm::min(least, corner);
        most = glm::max(most, corner);
    }
    return most.x >= mClip.Left && most.y >= mClip.Top && least.x <= mClip.Right && least.y <= mClip.Bottom;
}

Painter::Clipped::Clipped(Painter &painter, const Rect &box, Edges fade)
    : mPainter(painter), mClip(painter.mClip), mFade(painter.mFade) {
    const Vector2 a = painter.Here({box.X, box.Y}), b = painter.Here({box.Right(), box.Bottom()});
    // The edge that cuts off more holds, with its own fading.
    auto cut = [&](double Edges::*side, double at, double direction) {
        // `direction` makes the larger value the tighter one for left and top, the smaller for
        // right and bottom. With the clip's left at 100, a box from 80 changes nothing; at an
        // equal place the new fading wins.
        if (direction * (at - painter.mClip.*side) < 0) return;
        painter.mClip.*side = at;
        painter.mFade.*side = fade.*side * painter.mScale;
    };
    cut(&Edges::Left, std::min(a.x, b.x), 1);
    cut(&Edges::Top, std::min(a.y, b.y), 1);
    cut(&Edges::Right, std::max(a.x, b.x), -1);
    cut(&Edges::Bottom, std::max(a.y, b.y), -1);
}
Painter::Clipped::~Clipped() {
    mPainter.mClip = mClip;
    mPainter.mFade = mFade;
}
bool Painter::Clipped::Empty() const {
    return mPainter.mClip.Right <= mPainter.mClip.Left || mPainter.mClip.Bottom <= mPainter.mClip.Top;
}

} // namespace Engine
