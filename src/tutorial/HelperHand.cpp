#include "tutorial/HelperHand.h"
#include "engine/core/World.h"
#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

namespace Ordova {
using Engine::Rect;
using Engine::Vector2;

constexpr double Half = 95, Nearest = 40; // of its size; from the control: units

Rect PlaceInside(const Engine::Widget &on, const Engine::Widget &control) {
    const Rect place = control.ScreenRect();
    const Vector2 from = on.ToInside({place.X, place.Y + place.Height}),
                  to = on.ToInside({place.X + place.Width, place.Y});
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

Rect PlaceWithHands(const Engine::Widget &on, const Engine::Widget &control) {
    const Rect place = PlaceInside(on, control);
    const double beside = Nearest + 2 * Half, height = std::max(place.Height, 2 * Half);
    return {place.X - beside, place.Center().y - height / 2, place.Width + 2 * beside, height};
}

double SharedArea(const Rect &a, const Rect &b) {
    const double width = std::min(a.Right(), b.Right()) - std::max(a.X, b.X),
                 height = std::min(a.Bottom(), b.Bottom()) - std::max(a.Y, b.Y);
    return std::max(0., width) * std::max(0., height);
}

HelperHand &HelperHand::Make(Engine::Widget &on) {
    const Views::HelperHand view(on.Object(), false);
    view.Root->BlocksTouches = false;
    return view.Root->Object().Add<HelperHand>([&](HelperHand &hand) {
        hand.mView = view;
        hand.mOn = on;
    });
}

void HelperHand::PointAt(const Engine::Widget *control, std::vector<Rect> seen) {
    if (mControl.Get() != control) mSince = World().RealTime();
    mControl = control;
    mSeen = std::move(seen);
    if (control) Lay();
    gameObject().SetActive(control);
}
void HelperHand::OnFrame() {
    mControl && mControl->Object().Active() ? Lay() : PointAt(nullptr);
}

// Of the hand, whose finger ends so far before the control.
Vector2 HelperHand::MiddleAt(const Side &side, double distance) const {
    const Rect place = PlaceInside(*mOn, *mControl);
    const double turn = side.Degrees * Engine::DegreesToRadians;
    const Vector2 tip(-17, -81); // from the hand's middle
    const Vector2 turned(tip.x * std::cos(turn) - tip.y * std::sin(turn),
                         tip.x * std::sin(turn) + tip.y * std::cos(turn));
    const Vector2 edge(place.Width / 2 + distance, place.Height / 2 + distance);
    return place.Center() - Vector2(side.To.x * edge.x, side.To.y * edge.y) - turned;
}

// How much of itself and of what is to be seen would be lost.
double HelperHand::Covered(const Side &side) const {
    const Vector2 middle = MiddleAt(side, Nearest);
    const Rect hand{middle.x - Half, middle.y - Half, 2 * Half, 2 * Half};
    double covered = 4 * Half * Half - SharedArea(hand, {0, 0, mOn->Bounds().Width, mOn->Bounds().Height});
    for (const Rect &seen : mSeen) covered += SharedArea(hand, seen);
    return covered;
}

// Where least is lost, best from below. Upright cards stand in rows: a hand below would mean the next one.
const HelperHand::Side &HelperHand::BestSide() const {
    static const Side sides[] = {{0, {0, -1}}, {80, {1, 0}}, {-80, {-1, 0}}, {180, {0, 1}}};
    const Rect place = PlaceInside(*mOn, *mControl);
    constexpr double rounding = 1; // units: a disc isn't upright
    const std::span<const Side> all = sides, across = all.subspan(1, 2);
    return *std::ranges::min_element(place.Height > place.Width + rounding ? across : all, {},
                                     [this](const Side &side) { return Covered(side); });
}

void HelperHand::Lay() {
    constexpr double swing = 14, beat = 1.1; // units, seconds
    const double phase = (World().RealTime() - mSince) * 2 * Engine::Pi / beat;
    const double height = PlaceInside(*mOn, *mControl).Height;
    constexpr double tallest = 620, below = 0.3; // units; share of the height: below a card's picture
    static const Side upwards{0, {0, -1}};
    const bool isInside = height > tallest; // it fills the screen and leaves no room beside it
    const Side &side = isInside ? upwards : BestSide();
    const double distance = isInside ? -below * height : Nearest;
    const Vector2 middle = MiddleAt(side, distance + swing * (1 + std::sin(phase)));
    mView.Root->Place.X = float(middle.x - Half);
    mView.Root->Place.Y = float(middle.y - Half);
    mView.Root->Object().Transform.LocalRotation = Engine::AngleAxis(side.Degrees, {0, 0, -1});
}

} // namespace Ordova
