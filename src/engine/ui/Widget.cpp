/*
 * Places, colours and draws widgets as a tree. Drawing carries the place and alpha downwards in
 * the painter, while conversions to and from the screen climb to the root; both use PlaceIn, so a
 * touch is measured against what is drawn. Inside a widget y runs down, on the screen up, and the
 * conversions turn it over. A widget draws itself, then its children, then what lies above them.
 */
#include "engine/ui/Widget.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Interface.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/LayoutPass.h"
#include "engine/ui/Painter.h"
#include <algorithm>
#include <stdexcept>

namespace Engine {
namespace {
constexpr double BlendTime = 0.12; // seconds from one look to the next

Widget::Paint PaintOf(const Look &look) {
    // Without a second fill the first is used twice, which makes the box one flat colour.
    const Color fill = look.Fill.value_or(Transparent);
    return {fill, look.Fill2.value_or(fill), look.Edge.value_or(Transparent), look.Ink.value_or(Transparent),
            look.Tint.value_or(Transparent)};
}
Color Mix(Color a, Color b, double share) { // a colour that comes or goes only fades
    // The invisible side borrows the other's hue, or the blend would pass through the hue of a
    // colour nobody sees.
    if (a.A == 0) a = b.Faded(0);
    if (b.A == 0) b = a.Faded(0);
    return Lerp(a, b, share);
}
// The place of a widget, given that of its parent.
Painter::Place PlaceIn(const Painter::Place &parent, const Widget &widget, Vector2 shift) {
    const Rect &bounds = widget.Bounds();
    const Transform &transform = widget.Object().Transform;
    const Vector2 corner{bounds.X + shift.x + transform.LocalPosition.x,
                         bounds.Y + shift.y - transform.LocalPosition.y};
    const double scale = transform.LocalScale.x;
    const Quaternion &turn = transform.LocalRotation;
    if (scale == 1 && turn.z == 0) return parent.Then(corner, 1, 0);
    // The quaternion holds half the angle: a quarter turn to the left has z = w = 0.71, atan2
    // gives 45 degrees, and the result is -90.
    const double angle = -2 * std::atan2(turn.z, turn.w); // clockwise, since y is down here
    const Vector2 half{bounds.Width / 2, bounds.Height / 2};
    // Turns and scales about the middle: goes there, turns, and goes back by half the size to the
    // corner, now along the turned axes.
    const Painter::Place middle =
        parent.Then(corner + half, scale * std::cos(angle), scale * std::sin(angle));
    return middle.Then(-half, 1, 0);
}
// Pixels from the upper left corner of the screen.
Painter::Place PlaceOnScreen(const Widget &widget) {
    const Widget *parent = widget.Parent();
    if (parent) return PlaceIn(PlaceOnScreen(*parent), widget, parent->ChildShift());
    // The root fills the screen from its corner: its own bounds and transform are not used.
    return {widget.World().Get<Screen>().PixelsPerUnit(), 0, Vector2(0)};
}
} // namespace

Widget *Widget::Parent() const {
    const SceneObject *object = Object().Parent();
    return object ? object->Find<Widget>() : nullptr;
}

WidgetEvents &Widget::Events() {
    if (!mEvents) mEvents = std::make_unique<WidgetEvents>();
    return *mEvents;
}

void Widget::SetLook(LookName name, bool on) {
    const LookForms *look = World().Get<LayoutLibrary>().Styles().Find(name.Text);
    if (!look) throw std::invalid_argument(std::string("no look ") + name.Text);
    const auto known = std::find(mLooks.begin(), mLooks.end(), look);
    // Asking for the state it already has changes nothing. A look turned off and on again moves to
    // the end of the list.
    if (on == (known != mLooks.end())) return;
    if (on)
        mLooks.push_back(look);
    else
        mLooks.erase(known);
    mLooksChanged = true;
}

Edges Widget::Padding() const {
    // One side's own value wins, then Pad, then the style, then 0: with Pad 10 and PadLeft 4 the
    // left is 4 and the other sides are 10, whatever the style says.
    const float x = Place.Pad.value_or(mStyle.PadX.value_or(0)),
                y = Place.Pad.value_or(mStyle.PadY.value_or(0));
    return {Place.PadLeft.value_or(x), Place.PadTop.value_or(y), Place.PadRight.value_or(x),
            Place.PadBottom.value_or(y)};
}

double Widget::AlphaInGroups() const {
    const Widget *parent = IgnoresParentGroups ? nullptr : Parent();
    // Multiplies up the tree, 0.5 within 0.5 giving 0.25, and stops at a widget that ignores its
    // parents. DrawChild follows the same rule on the way down.
    return Alpha * (parent ? parent->AlphaInGroups() : 1);
}
bool Widget::InteractableInGroups() const {
    if (!Interactable) return false;
    const Widget *parent = IgnoresParentGroups ? nullptr : Parent();
    return !parent || parent->InteractableInGroups();
}

Vector2 Widget::ToScreen(Vector2 inside) const {
    const Vector2 pixel = PlaceOnScreen(*this)(inside);
    return {pixel.x, World().Get<Screen>().Height() - pixel.y};
}
Vector2 Widget::ToInside(Vector2 pixel) const {
    return PlaceOnScreen(*this).Back({pixel.x, World().Get<Screen>().Height() - pixel.y});
}
Rect Widget::ScreenRect() const {
    // The lower left and upper right corners, as y inside runs down.
    const Vector2 a = ToScreen({0, mBounds.Height}), b = ToScreen({mBounds.Width, 0});
    return {a.x, a.y, b.x - a.x, b.y - a.y};
}
void Widget::RebuildLayout() {
    World().Get<Interface>().Layout();
}

void Widget::SetProperty(const std::string &name, const std::string &value) {
    throw std::logic_error("unused property " + name + "=" + value);
}

void Widget::Put(Widget &child, const Rect &bounds) {
    LayoutPass(Vector4(0)).Arrange(child, bounds);
}

void Widget::OnDraw(Painter &painter) {
    const Rect whole{0, 0, mBounds.Width, mBounds.Height};
    const double radius = mStyle.Radius.value_or(0), shadow = mStyle.Shadow.value_or(0);
    if (shadow > 0)
        painter.Shadow({0, shadow * 0.35, whole.Width, whole.Height}, {0, 0, 0, 0.42f}, radius, shadow);
    painter.Box(whole, mPaint.Fill, mPaint.Fill2, radius, {mPaint.Edge, mStyle.EdgeWidth.value_or(1.5f)});
}

void Widget::BlendColors(double seconds) {
    const Paint wanted = PaintOf(mStyle);
    if (wanted != mNewPaint) {
        // Starts from the colours now shown, so that a change in the middle of a blend doesn't
        // jump.
        mOldPaint = mPaint;
        mNewPaint = wanted;
        mBlend = 0;
    }
    const uint64_t frame = World().FrameNumber();
    // A widget not drawn in the frame before takes its new colours at once.
    if (!mLastDrawn || mLastDrawn + 1 < frame) mBlend = 1; // it wasn't seen before
    mLastDrawn = frame;
    // At 60 frames a second each one adds about 0.14, so a blend takes 8 frames.
    mBlend = std::min(1., mBlend + seconds / BlendTime);
    for (auto part : {&Paint::Fill, &Paint::Fill2, &Paint::Edge, &Paint::Ink, &Paint::Tint})
        mPaint.*part = mBlend < 1 ? Mix(mOldPaint.*part, wanted.*part, mBlend) : wanted.*part;
}

void Widget::Draw(Painter &painter) {
    BlendColors(painter.Seconds);
    // Disabling the widget hides only its own drawing; its children still appear.
    if (Enabled()) OnDraw(painter);
    if (Clips) {
        const Painter::Clipped clipped(painter, {0, 0, mBounds.Width, mBounds.Height});
        if (!clipped.Empty()) DrawChildren(painter);
    } else
        DrawChildren(painter);
    if (Enabled()) OnDrawAbove(painter);
}
void Widget::DrawChildren(Painter &painter) {
    for (const Ref<Widget> &child : mChildren)
        if (child) DrawChild(painter, *child);
}
void Widget::DrawChild(Painter &painter, Widget &child) {
    // Kept and put back below, so that the next sibling starts from the parent's place and alpha.
    const Painter::Place here = painter.Here;
    const double alpha = painter.Alpha;
    painter.Here = PlaceIn(here, child, ChildShift());
    painter.Alpha = child.IgnoresParentGroups ? child.Alpha : alpha * child.Alpha;
    // An invisible child is skipped with its whole branch, even descendants that ignore parent
    // groups.
    if (painter.Alpha > 0) child.Draw(painter);
    painter.Here = here;
    painter.Alpha = alpha;
}

} // namespace Engine
