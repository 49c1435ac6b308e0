#pragma once
#include "engine/ui/DrawList.h"
#include "engine/ui/Look.h"
#include "engine/ui/TextLayout.h"
#include <cmath>

namespace Engine {

struct Border {
    Engine::Color Color;
    double Width = 1.5;
};

// Draws for a widget, in canvas units from the widget's upper left corner, y down, and with the alpha of its
// groups. Widgets get one in OnDraw.
class Painter {
public:
    const double Seconds; // since the last picture, for what moves by itself

    Painter(DrawList &list, double pixelsPerUnit, double seconds);

    void Box(const Rect &box, Color top, Color bottom, double radius = 0, Border border = {});
    void Box(const Rect &box, Color color, double radius = 0) { Box(box, color, color, radius); }
    void Blend(const Rect &box, Color top, Color middle, Color bottom, double radius); // of three colours
    void Shadow(const Rect &box, Color color, double radius, double softness);
    void Ring(const Rect &box, Color color, double width, double share = 1); // from the top, clockwise
    // A lit sphere. spot: a white place in front, for a number; ends: white above and below a band.
    void Sphere(const Rect &box, Color color, bool spot = false, bool ends = false);
    void Image(const Rect &box, const PicturePtr &picture, const Rect &part, Color tint, double radius = 0,
               bool grey = false);
    void Letters(const TextLayout::Line &line, double size, Vector2 baseline, Color ink);
    void Label(std::string_view text, const Rect &box, double size, int weight, Color ink); // in the middle
    void Icon(const IconShape &icon, Vector2 center, double size, Color ink);

    // Everything until the end of the scope is cut off outside the box, and fades out towards its edges.
    class Clipped {
    public:
        Clipped(Painter &painter, const Rect &box, Edges fade = {});
        ~Clipped();
        bool Empty() const; // nothing can be seen

    private:
        Painter &mPainter;
        Edges mClip, mFade;
    };

    // Moves, turns and scales what follows; for Widget.
    struct Place {
        double Cos = 1, Sin = 0; // turned clockwise and scaled
        Vector2 Origin{0};       // pixels
        Vector2 operator()(Vector2 p) const {
            return {Origin.x + Cos * p.x - Sin * p.y, Origin.y + Sin * p.x + Cos * p.y};
        }
        Vector2 Back(Vector2 pixel) const;
        Place Then(Vector2 offset, double cos, double sin) const; // a place inside this one
    };
    Place Here;
    double Alpha = 1;
    DrawList &List() { return mList; }
    bool Sees(const Rect &box) const; // any of it within the clip
    // The nearest length of whole pixels: for what grows so slowly that each picture would differ unseen.
    double Whole(double length) const { return std::round(length * mScale) / mScale; }

private:
    struct Surface {
        Color Top, Bottom, Edge;
        double Radius = 0, EdgeWidth = 0, Softness = 0;
    };
    void Add(DrawList::Shape shape, const Rect &box, const Surface &surface, const Rect &source = {},
             const PicturePtr &picture = nullptr);

    DrawList &mList;
    const double mScale; // pixels a unit
    Edges mClip, mFade;  // pixels
};

} // namespace Engine
