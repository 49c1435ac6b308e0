#include "engine/ui/LayoutPass.h"
#include "engine/ui/Text.h"
#include <algorithm>
#include <cmath>
#include <map>

namespace Engine {
namespace {
double Gap(const Widget &widget) {
    return widget.Place.Gap.value_or(widget.Style().Gap.value_or(0));
}
std::optional<float> FixedWidth(const Widget &widget) {
    return widget.Place.Width ? widget.Place.Width : widget.Style().Width;
}
std::optional<float> FixedHeight(const Widget &widget) {
    return widget.Place.Height ? widget.Place.Height : widget.Style().Height;
}
double Limited(const Widget &widget, double height) {
    return widget.Place.MaxHeight ? std::min<double>(height, *widget.Place.MaxHeight) : height;
}
Look Sizes(Look look) { // without what only changes the colours
    look.Fill = look.Fill2 = look.Edge = look.Tint = look.Ink = {};
    look.EdgeWidth = look.Radius = look.Shadow = look.Solid = {};
    return look;
}
} // namespace

bool LayoutPass::ResolveLooks(Widget &widget, const Look &around) {
    Look look = around;
    const auto put = [&](const LookForms &forms, int form) {
        if (widget.mForms >> form & 1 && forms.Has[form]) look.Put(forms.Forms[form]);
    };
    for (const LookForms *forms : widget.mLooks) {
        look.Put(forms->Forms[LookForms::Normal]);
        for (int form = 1; form < LookForms::Count; ++form)
            if (form != LookForms::Selected) put(*forms, form);
    }
    for (const LookForms *forms : widget.mLooks) put(*forms, LookForms::Selected); // no look hides it
    const bool resized = Sizes(look) != Sizes(widget.mStyle);
    widget.mStyle = look;
    return resized;
}

bool LayoutPass::Check(Widget &widget, const Look &around, bool aroundChanged) {
    bool changed = widget.mStale || widget.Place != widget.mLastPlace;
    widget.mStale = false;
    if (changed) widget.mLastPlace = widget.Place;
    const unsigned forms = widget.Forms();
    bool passesOn = false;
    if (aroundChanged || widget.mLooksChanged || forms != widget.mForms) {
        widget.mForms = forms;
        widget.mLooksChanged = false;
        const Look before = widget.mStyle.Inherited();
        changed |= ResolveLooks(widget, around);
        passesOn = widget.mStyle.Inherited() != before;
    }
    size_t count = 0;
    for (SceneObject *object : widget.Object().Children()) {
        if (!object->ActiveSelf()) continue;
        Widget *child = object->Find<Widget>();
        if (!child) continue;
        if (count == widget.mChildren.size()) widget.mChildren.emplace_back();
        if (widget.mChildren[count].Get() != child) {
            widget.mChildren[count] = child;
            child->mLooksChanged = true; // it may come from other surroundings
            changed = true;
        }
        ++count;
    }
    if (count < widget.mChildren.size()) {
        widget.mChildren.resize(count);
        changed = true;
    }
    const Look inherited = count ? widget.mStyle.Inherited() : Look();
    for (const Ref<Widget> &child : widget.mChildren) changed |= Check(*child, inherited, passesOn);
    if (changed) {
        widget.mMeasured[0].Room = widget.mMeasured[1].Room = -1;
        widget.mArranged = false;
    }
    return changed;
}

LayoutPass::Group LayoutPass::InFlow(const Widget &widget) const {
    Group group;
    for (const Ref<Widget> &child : widget.mChildren)
        if (!child->Place.Loose && widget.Place.Flow != Flow::Stack) group.push_back(child.Get());
    if (widget.Place.Reversed) std::reverse(group.begin(), group.end());
    return group;
}

Vector2 LayoutPass::Measure(Widget &widget, double room) {
    for (const auto &known : widget.mMeasured)
        if (known.Room == room) return known.Size;
    const auto width = FixedWidth(widget), height = FixedHeight(widget);
    const Edges pad = widget.Padding();
    const double inner = std::max(0., (width ? *width : room) - pad.Left - pad.Right), gap = Gap(widget);
    Vector2 size = widget.ContentSize(inner);
    const Group group = widget.PlacesChildren() ? Group() : InFlow(widget);
    const double gaps = gap * std::max<double>(0, double(group.size()) - 1);
    switch (widget.Place.Flow) {
    case Flow::Stack:
        if (widget.PlacesChildren()) break;
        for (const Ref<Widget> &child : widget.mChildren)
            if (!child->Place.Loose) size = glm::max(size, Measure(*child, inner));
        break;
    case Flow::Row: {
        double used = gaps, grow = 0;
        for (Widget *child : group) {
            if (child->Place.Grow > 0) {
                grow += child->Place.Grow;
                continue;
            }
            const Vector2 wanted = Measure(*child, std::max(0., inner - used));
            used += wanted.x;
            size.y = std::max(size.y, wanted.y);
        }
        const double left = std::max(0., inner - used);
        for (Widget *child : group)
            if (child->Place.Grow > 0) {
                const Vector2 wanted = Measure(*child, left * child->Place.Grow / grow);
                used += wanted.x;
                size.y = std::max(size.y, wanted.y);
            }
        size.x = std::max(size.x, used);
        break;
    }
    case Flow::Column: {
        double used = gaps;
        for (Widget *child : group) {
            const Vector2 wanted = Measure(*child, inner);
            size.x = std::max(size.x, wanted.x);
            used += wanted.y;
        }
        size.y = std::max(size.y, used);
        break;
    }
    case Flow::Grid: {
        const int columns = widget.Place.Columns;
        const double cell = std::max(0., (inner - gap * (columns - 1)) / columns);
        double used = 0;
        for (size_t i = 0; i < group.size(); i += columns) {
            double row = 0;
            for (size_t k = i; k < std::min(group.size(), i + columns); ++k)
                row = std::max(row, Measure(*group[k], cell).y);
            used += row + (i ? gap : 0);
        }
        size = {inner, std::max(size.y, used)};
        break;
    }
    }
    size += Vector2(pad.Left + pad.Right, pad.Top + pad.Bottom);
    if (widget.Place.MinWidth) size.x = std::max<double>(size.x, *widget.Place.MinWidth);
    if (width) size.x = *width;
    size.y = Limited(widget, height ? *height : size.y);
    widget.mMeasured[1] = widget.mMeasured[0];
    widget.mMeasured[0] = {room, size};
    return size;
}

Rect LayoutPass::Inner(const Widget &widget) const {
    Edges pad = widget.Padding();
    if (widget.Place.Safe)
        pad = {std::max(pad.Left, mSafe.x), std::max(pad.Top, mSafe.y), std::max(pad.Right, mSafe.z),
               std::max(pad.Bottom, mSafe.w)};
    return {pad.Left, pad.Top, widget.mBounds.Width - pad.Left - pad.Right,
            widget.mBounds.Height - pad.Top - pad.Bottom};
}

void LayoutPass::PlaceLoose(Widget &child, const Rect &room) {
    const Placement &place = child.Place;
    const Vector2 wanted = Measure(child, room.Width - (place.Across == Align::Stretch ? 2 * place.X : 0));
    auto along = [](Align align, double from, double length, double size, double offset, double &position) {
        if (align != Align::Stretch) size = std::min(size, length);
        switch (align) {
        case Align::Stretch: position = from + offset; return length - 2 * offset;
        case Align::End: position = from + length - size - offset; return size;
        case Align::Start: position = from + offset; return size;
        default: position = from + (length - size) / 2 + offset; return size;
        }
    };
    Rect bounds;
    bounds.Width = along(place.Across, room.X, room.Width, wanted.x, place.X, bounds.X);
    bounds.Height = along(place.Down, room.Y, room.Height, wanted.y, place.Y, bounds.Y);
    const double height = Limited(child, bounds.Height); // one that is lower stands in the middle
    bounds.Y += (bounds.Height - height) / 2;
    bounds.Height = height;
    Arrange(child, bounds);
}

// Gives what is left to those that grow; where some may not be that high, the others get more.
static void ShareRoom(const std::vector<Widget *> &group, bool row, std::vector<double> &lengths,
                      double &left) {
    auto most = [row](const Widget &widget) { return row ? 1e9 : widget.Place.MaxHeight.value_or(1e9); };
    while (left > 0.01) {
        double grow = 0;
        for (size_t i = 0; i < group.size(); ++i)
            if (lengths[i] < most(*group[i])) grow += std::max(0.f, group[i]->Place.Grow);
        if (grow == 0) return;
        const double share = left / grow;
        for (size_t i = 0; i < group.size(); ++i) {
            const double wanted = share * std::max(0.f, group[i]->Place.Grow);
            const double more = std::clamp(most(*group[i]) - lengths[i], 0., wanted);
            lengths[i] += more;
            left -= more;
        }
    }
}

void LayoutPass::ArrangeLine(Widget &widget, const Group &group, const Rect &inner) {
    const bool row = widget.Place.Flow == Flow::Row, boundless = widget.IsBoundless();
    const double gap = Gap(widget), length = row ? inner.Width : inner.Height;
    const double across = row ? inner.Height : inner.Width;
    std::vector<double> lengths(group.size()), spare(group.size());
    double used = gap * std::max<double>(0, double(group.size()) - 1), shrinks = 0;
    for (size_t i = 0; i < group.size(); ++i) {
        const Placement &place = group[i]->Place;
        if (place.Grow > 0 && !boundless)
            lengths[i] = row ? place.MinWidth.value_or(0) : 0;
        else {
            const Vector2 wanted = Measure(*group[i], inner.Width);
            lengths[i] = row ? wanted.x : wanted.y;
            if (row && !FixedWidth(*group[i])) spare[i] = wanted.x - place.MinWidth.value_or(0);
        }
        used += lengths[i];
        shrinks += spare[i];
    }
    double left = boundless ? 0 : length - used;
    if (left < 0 && shrinks > 0) { // a crowded row: what has no fixed width gives way
        const double share = std::min(1., -left / shrinks);
        for (size_t i = 0; i < group.size(); ++i) lengths[i] -= spare[i] * share;
        left = 0;
    }
    ShareRoom(group, row, lengths, left);
    double at = row ? inner.X : inner.Y, between = gap;
    if (left > 0) {
        if (widget.Place.Main == Align::Center) at += left / 2;
        if (widget.Place.Main == Align::End) at += left;
        if (widget.Place.Main == Align::Between && group.size() > 1)
            between += left / double(group.size() - 1);
    }
    for (size_t i = 0; i < group.size(); ++i) {
        Widget &child = *group[i];
        const Vector2 wanted = Measure(child, row ? lengths[i] : inner.Width);
        const bool fixed = bool(row ? FixedHeight(child) : FixedWidth(child));
        Align cross = widget.Place.Cross;
        if (cross == Align::Auto)
            cross = !fixed && (!row || !child.TakesPointer()) ? Align::Stretch
                    : row                                     ? Align::Center
                                                              : Align::Start;
        double size = cross == Align::Stretch ? across : std::min(across, row ? wanted.y : wanted.x);
        if (row) size = Limited(child, size);
        const double offset = cross == Align::Center ? (across - size) / 2
                              : cross == Align::End  ? across - size
                                                     : 0;
        Arrange(child, row ? Rect{at, inner.Y + offset, lengths[i], size}
                           : Rect{inner.X + offset, at, size, lengths[i]});
        at += lengths[i] + between;
    }
}

// A row that says its columns breaks where its room is high: thin strips become cards.
void LayoutPass::ArrangeLines(Widget &widget, const Group &group, const Rect &inner) {
    constexpr double high = 0.6; // height by width
    const size_t columns = widget.Place.Columns;
    const bool breaks = widget.Place.Flow == Flow::Row && columns > 1 && group.size() > columns;
    if (!breaks || inner.Height < high * inner.Width) return ArrangeLine(widget, group, inner);
    const double lines = std::ceil(double(group.size()) / double(columns)), gap = Gap(widget);
    Rect line{inner.X, inner.Y, inner.Width, (inner.Height - gap * (lines - 1)) / lines};
    for (size_t i = 0; i < group.size(); i += columns) {
        const auto end = group.begin() + ptrdiff_t(std::min(group.size(), i + columns));
        ArrangeLine(widget, Group(group.begin() + ptrdiff_t(i), end), line);
        line.Y += line.Height + gap;
    }
}

void LayoutPass::ArrangeGrid(Widget &widget, const Group &group, const Rect &inner) {
    const int columns = widget.Place.Columns;
    const double gap = Gap(widget), cell = std::max(0., (inner.Width - gap * (columns - 1)) / columns);
    double y = inner.Y;
    for (size_t i = 0; i < group.size(); i += columns) {
        const size_t end = std::min(group.size(), i + columns);
        double row = 0;
        for (size_t k = i; k < end; ++k) row = std::max(row, Measure(*group[k], cell).y);
        for (size_t k = i; k < end; ++k)
            Arrange(*group[k], {inner.X + double(k - i) * (cell + gap), y, cell, row});
        y += row + gap;
    }
}

void LayoutPass::Arrange(Widget &widget, const Rect &bounds) {
    const bool resized = bounds.Width != widget.mBounds.Width || bounds.Height != widget.mBounds.Height;
    widget.mBounds = bounds;
    if (!resized && widget.mArranged) return;
    widget.mArranged = true;
    if (!widget.PlacesChildren()) {
        const Rect inner = Inner(widget), whole{0, 0, bounds.Width, bounds.Height};
        for (const Ref<Widget> &child : widget.mChildren) {
            const bool stacked = widget.Place.Flow == Flow::Stack;
            if (child->Place.Loose || stacked)
                PlaceLoose(*child, stacked && !child->Place.Bleeds ? inner : whole);
        }
        const Group group = InFlow(widget);
        if (widget.Place.Flow == Flow::Grid)
            ArrangeGrid(widget, group, inner);
        else if (!group.empty())
            ArrangeLines(widget, group, inner);
    }
    widget.OnArranged();
    if (widget.Place.FitsTogether) FitTogether(widget);
}

void LayoutPass::FitTogether(Widget &widget) {
    std::map<std::pair<float, float>, std::vector<Text *>> groups; // by size and weight
    auto collect = [&groups](auto &self, Widget &inside) -> void {
        if (auto *text = dynamic_cast<Text *>(&inside))
            groups[{text->Style().Size.value_or(0), text->Style().Weight.value_or(0)}].push_back(text);
        for (const Ref<Widget> &child : inside.mChildren) self(self, *child);
    };
    collect(collect, widget);
    for (auto &[style, texts] : groups) {
        double least = 1;
        for (Text *text : texts) least = std::min(least, text->NeededFit());
        for (Text *text : texts) text->SetFit(least);
    }
}

} // namespace Engine
