#pragma once
#include "engine/ui/Widget.h"

namespace Engine {

// Brings a tree of widgets in order: first finds what has changed since the last time, then measures and
// arranges only that. Interface runs it; nobody else needs it.
class LayoutPass {
public:
    explicit LayoutPass(Vector4 safeInsets) : mSafe(safeInsets) {}

    // Does a widget, or anything inside it, want another size or order than last time?
    bool Check(Widget &widget, const Look &around, bool aroundChanged);
    Vector2 Measure(Widget &widget, double room);
    void Arrange(Widget &widget, const Rect &bounds);

private:
    using Group = std::vector<Widget *>;
    bool ResolveLooks(Widget &widget, const Look &around);
    void PlaceLoose(Widget &child, const Rect &room);
    void ArrangeLine(Widget &widget, const Group &group, const Rect &inner);
    void ArrangeLines(Widget &widget, const Group &group, const Rect &inner);
    void ArrangeGrid(Widget &widget, const Group &group, const Rect &inner);
    void FitTogether(Widget &widget);
    Rect Inner(const Widget &widget) const;
    Group InFlow(const Widget &widget) const;

    Vector4 mSafe;
};

} // namespace Engine
