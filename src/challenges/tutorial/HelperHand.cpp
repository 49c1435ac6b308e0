#include "challenges/tutorial/HelperHand.h"
#include "engine/core/World.h"
#include <cmath>

namespace Ordova {
using Engine::Rect;
using Engine::Vector2;

Rect PlaceInside(const Engine::Widget &on, const Engine::Widget &control) {
    const Rect place = control.ScreenRect();
    const Vector2 from = on.ToInside({place.X, place.Y + place.Height}),
                  to = on.ToInside({place.X + place.Width, place.Y});
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

HelperHand &HelperHand::Make(Engine::Widget &on) {
    const Views::HelperHand view(on.Object(), false);
    view.Root->BlocksTouches = false;
    return view.Root->Object().Add<HelperHand>([&](HelperHand &hand) {
        hand.mView = view;
        hand.mOn = on;
    });
}

void HelperHand::PointAt(const Engine::Widget *control) {
    if (mControl.Get() != control) mSince = World().RealTime();
    mControl = control;
    if (control) Lay();
    gameObject().SetActive(control);
}
void HelperHand::OnFrame() {
    mControl && mControl->Object().Active() ? Lay() : PointAt(nullptr);
}

// Beside it, on the side with more room; on a tall one from below.
void HelperHand::Lay() {
    constexpr double tall = 250, inside = 24, sideways = 80, beat = 1.1; // units, degrees, seconds
    const Rect place = PlaceInside(*mOn, *mControl);
    const bool isTall = place.Height > tall, isFromLeft = place.X > mOn->Bounds().Width - place.Right();
    const double degrees = isTall ? 0 : isFromLeft ? sideways : -sideways;
    const double turn = degrees * Engine::DegreesToRadians;
    const Vector2 tip(-17, -81); // of the finger, from the hand's middle
    const Vector2 turned(tip.x * std::cos(turn) - tip.y * std::sin(turn),
                         tip.x * std::sin(turn) + tip.y * std::cos(turn));
    const double swing = 14 * std::sin((World().RealTime() - mSince) * 2 * Engine::Pi / beat);
    const double middle = place.Y + place.Height / 2;
    const Vector2 on = isTall       ? Vector2(place.X + place.Width / 2, place.Y + place.Height * 0.6 + swing)
                       : isFromLeft ? Vector2(place.X + inside + swing, middle)
                                    : Vector2(place.Right() - inside - swing, middle);
    constexpr double half = 95; // of its size
    mView.Root->Place.X = float(on.x - turned.x - half);
    mView.Root->Place.Y = float(on.y - turned.y - half);
    mView.Root->Object().Transform.LocalRotation = Engine::AngleAxis(degrees, {0, 0, -1});
}

} // namespace Ordova
