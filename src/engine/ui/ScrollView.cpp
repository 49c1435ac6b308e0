/*
 * Moves content under a fixed window by one number, mOffset, which grows towards the end. Drag,
 * wheel, stick, fling and glide change it through MoveTo, and a new movement stops a running
 * glide, since OnFrame does nothing while one is set. Arranging measures the content's length,
 * from which the limits, the share and the bar follow; drawing shifts the children by the offset
 * and clips them. An endless view is neither clamped nor sprung back.
 */
#include "engine/ui/ScrollView.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Tween.h"
#include <algorithm>
#include <cmath>

namespace Engine {
namespace {
constexpr double Slowing = 2.2; // a second: a flung list loses this share of its speed, compounded
constexpr double Spring = 14;   // a second: how fast it returns from beyond its end
constexpr double MostSpeedBeyond = 4000;
constexpr double Resistance = 0.45; // share of the finger's way that it goes beyond its end
constexpr double StandsStill = 12;  // units a second
constexpr double WheelStep = 120, Fading = 70, ShadowRoom = 30, BarWidth = 5;
constexpr double StickSpeed = 1600; // units a second

// Does the player look at it? Keys are in one at most; else all that lie in sight count.
bool IsRead(const ScrollView &view) {
    // The walk up from the selection ends at the innermost scroll view around it, so of nested
    // ones just that one answers. Otherwise what lies at the middle of the view decides, so a
    // covered one doesn't count.
    const auto &interface = view.World().Get<Interface>();
    for (const Widget *at = interface.Selected(); at; at = at->Parent())
        if (dynamic_cast<const ScrollView *>(at)) return at == &view;
    const Widget *top =
        interface.WidgetAt(view.ToScreen({view.Bounds().Width / 2, view.Bounds().Height / 2}));
    while (top && top != &view) top = top->Parent();
    return top;
}

// Of a pad's right stick, towards the end: -1 to 1.
double StickPush(const ScrollView &view) {
    constexpr double rest = 0.2;
    const double push = -view.World().Get<Input>().Axis(PadAxis::RightY);
    return std::abs(push) > rest && view.Movable && !view.Across && IsRead(view) ? push : 0;
}
} // namespace

ScrollView::ScrollView() {
    Clips = true;
}
void ScrollView::SetProperty(const std::string &name, const std::string &value) {
    if (name != "across") return Widget::SetProperty(name, value);
    Across = value != "0";
    if (Across) Place.Flow = Flow::Row;
}

double ScrollView::MostOffset() const {
    return IsEndless() ? 1e12 : std::max(0., mLength - WindowLength());
}
double ScrollView::Share() const {
    return MostOffset() > 0 ? Clamp01(mOffset / MostOffset()) : 0;
}
void ScrollView::SetOffset(double offset) {
    StopMovement();
    MoveTo(IsEndless() ? offset : std::clamp(offset, 0., MostOffset()));
}
// Doesn't clamp, because dragging and the spring go beyond the ends on purpose.
void ScrollView::MoveTo(double offset) {
    if (offset == mOffset) return;
    mOffset = offset;
    OnMoved();
    Scrolled(Share());
}

void ScrollView::Fling(double speed) {
    StopMovement();
    mSpeed = speed;
}
void ScrollView::StopMovement() {
    mSpeed = 0;
    if (mGlide) Tween::Stop(World(), std::exchange(mGlide, 0));
}
void ScrollView::GlideTo(double offset, double seconds, std::function<void()> done) {
    StopMovement();
    mGlideEnd = offset;
    const auto step = [this, from = mOffset, offset](double t) { // what is new below may not be laid out yet
        const double to = IsEndless() ? offset : std::clamp(offset, 0., MostOffset());
        MoveTo(from + (to - from) * t);
    };
    mGlide = Tween::Run(*this, seconds, step, [this, done] {
        // Cleared before `done` is called: that may start the next glide, whose number would be
        // lost otherwise.
        mGlide = 0;
        if (done) done();
    });
}
void ScrollView::Reveal(const Widget &inside, double seconds) {
    double from = 0, length = Across ? inside.Bounds().Width : inside.Bounds().Height;
    for (const Widget *w = &inside; w && w != this; w = w->Parent())
        from += Across ? w->Bounds().X : w->Bounds().Y;
    // Clear of the fading edges.
    const double room = std::min(Fading, std::max(0., (WindowLength() - length) / 2));
    // A row in sight with room to spare doesn't move. With a window of 400 at offset 0 and a room
    // of 70, a row from 380 to 480 makes it glide to 480 + 70 - 400 = 150.
    if (from - room < mOffset)
        GlideTo(from - room, seconds);
    else if (from + length + room > mOffset + WindowLength())
        GlideTo(from + length + room - WindowLength(), seconds);
}

void ScrollView::OnDragBegin(const Pointer &) {
    StopMovement();
    mHeld = true;
    mDragged = mLastOffset = mOffset;
}
void ScrollView::OnDrag(const Pointer &pointer) {
    if (!mHeld) return;
    const double units = 1 / World().Get<Screen>().PixelsPerUnit();
    mDragged += Across ? -pointer.Delta.x * units : pointer.Delta.y * units;
    const double most = MostOffset(), within = IsEndless() ? mDragged : std::clamp(mDragged, 0., most);
    // With the end at 1000, a finger at 1100 shows 1000 + 100 * 0.45 = 1045. mDragged keeps the
    // 1100, so that the next move doesn't apply the resistance twice.
    MoveTo(within + (Elastic ? (mDragged - within) * Resistance : 0));
}
void ScrollView::OnDragEnd(const Pointer &) {
    mHeld = false;
}
bool ScrollView::OnWheel(double notches) {
    if (!Movable || MostOffset() <= 0) return false;
    constexpr double seconds = 0.12, atOnce = 0.25; // a touchpad turns it on in every picture
    const auto within = [this](double offset) {
        return IsEndless() ? offset : std::clamp(offset, 0., MostOffset());
    };
    // Counts from the end of a running glide, so that quick notches add up: from 0, two of -1 aim
    // at 120, then at 240.
    const double goal = within(within(mGlide ? mGlideEnd : mOffset) - notches * WheelStep);
    // Each turn starts the glide anew, so without this step at once a steady stream of them would
    // hardly move the view.
    MoveTo(Lerp(mOffset, goal, atOnce));
    GlideTo(goal, seconds);
    return true;
}

void ScrollView::OnFrame() {
    const double seconds = World().RealFrameTime();
    if (seconds <= 0 || mGlide) return;
    if (mHeld) { // how fast the finger goes, for when it lets go
        // At 60 pictures a second the new speed counts for a fifth, so one jerky picture doesn't
        // decide the fling, and a finger that rests before it lets go brings the speed down.
        const double now = (mOffset - mLastOffset) / seconds;
        mSpeed = Lerp(mSpeed, now, seconds * 12);
        mLastOffset = mOffset;
        return;
    }
    if (const double push = StickPush(*this); push != 0)
        return SetOffset(mOffset + push * StickSpeed * seconds);
    const double most = MostOffset();
    const double beyond = IsEndless() ? 0 : mOffset < 0 ? mOffset : mOffset > most ? mOffset - most : 0;
    if (beyond != 0) { // a spring that doesn't swing
        mSpeed = Elastic ? std::clamp(mSpeed, -MostSpeedBeyond, MostSpeedBeyond) : 0;
        // The exact solution of a critically damped spring, so the way back doesn't depend on the
        // frame rate. From 100 beyond and at rest, 1/60 of a second gives (100 + 1400 / 60) *
        // 0.792, about 97.7.
        const double push = mSpeed + Spring * beyond, left = std::exp(-Spring * seconds);
        double next = Elastic ? (beyond + push * seconds) * left : 0;
        mSpeed = (push - Spring * (beyond + push * seconds)) * left;
        // Stops when it would cross the end, or is too near and slow to be noticed; the view then
        // stands exactly on the end.
        if (next * beyond <= 0 || (std::abs(next) < 0.5 && std::abs(mSpeed) < 20)) next = mSpeed = 0;
        MoveTo(mOffset - beyond + next);
    } else if (mSpeed != 0) {
        mSpeed *= std::exp(-Slowing * seconds);
        if (std::abs(mSpeed) < StandsStill) mSpeed = 0;
        const double next = mOffset + mSpeed * seconds;
        MoveTo(Elastic || IsEndless() ? next : std::clamp(next, 0., most));
    }
}

void ScrollView::OnArranged() {
    if (PlacesChildren()) return;
    mLength = 0;
    for (const Ref<Widget> &child : Children())
        if (!child->Place.Loose)
            mLength = std::max(mLength, Across ? child->Bounds().Right() : child->Bounds().Bottom());
    mLength += Across ? Padding().Right : Padding().Bottom;
    // Content that shrank pulls the view back at once, but not while a finger or a glide has hold
    // of it.
    if (!mHeld && !mGlide && mOffset > MostOffset()) MoveTo(MostOffset());
}

Vector2 ScrollView::ChildShift() const {
    const double scale = World().Get<Screen>().PixelsPerUnit();
    const double shift = -std::round(mOffset * scale) / scale; // whole pixels: letters don't tremble
    return Across ? Vector2(shift, 0) : Vector2(0, shift);
}

void ScrollView::DrawChildren(Painter &painter) {
    // Without a surface of its own the shadows of what it holds may go on at its sides.
    const double room = Colors().Fill.A > 0 ? 0 : ShadowRoom;
    const bool before = IsEndless() || mOffset > 1, after = IsEndless() || mOffset + 1 < MostOffset();
    const Rect window{Across ? 0 : -room, Across ? -room : 0, Bounds().Width + (Across ? 0 : 2 * room),
                      Bounds().Height + (Across ? 2 * room : 0)};
    Edges fade;
    (Across ? fade.Left : fade.Top) = before ? Fading : 0;
    (Across ? fade.Right : fade.Bottom) = after ? Fading : 0;
    const Painter::Clipped clipped(painter, window, fade);
    if (clipped.Empty()) return;
    const Vector2 shift = ChildShift();
    for (const Ref<Widget> &child : Children()) {
        if (!child) continue;
        const Rect &b = child->Bounds();
        // Grown by ShadowRoom, so that a child just out of sight still casts its shadow into the
        // window.
        if (painter.Sees(
                Rect{b.X + shift.x, b.Y + shift.y, b.Width, b.Height}.Inset(-ShadowRoom, -ShadowRoom)))
            DrawChild(painter, *child);
    }
}

void ScrollView::OnDrawAbove(Painter &painter) {
    const double window = WindowLength();
    if (!ShowsBar || Across || IsEndless() || mLength <= window + 4) return;
    const Color color{0.96f, 0.94f, 0.9f, float(0.28 * BarAlpha)};
    // A window of 600 over a length of 1200 gives 300 - 32 = 268; y then runs from 16 to 316,
    // which leaves 16 free at both ends.
    const double length = std::max(60., window * window / mLength) - 32;
    const double y = 16 + Share() * (window - length - 32);
    painter.Box({Bounds().Width + (Colors().Fill.A > 0 ? -11 : 11), y, BarWidth, length}, color,
                BarWidth / 2);
}

} // namespace Engine
