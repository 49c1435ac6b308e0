#include "foundation/ui/Shine.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Painter.h"
#include <algorithm>
#include <cmath>

namespace Ordova {

const Engine::Widget *Shine::Next() const {
    const auto &siblings = Object().Parent()->Children();
    const auto self = std::ranges::find(siblings, &Object());
    const bool isLast = self == siblings.end() || self + 1 == siblings.end();
    return isLast || !self[1]->ActiveSelf() ? nullptr : self[1]->Find<Engine::Widget>();
}

static double DegreesAfter(double seconds) {    // each turn begins and ends softly
    constexpr double turning = 4, resting = 12; // seconds
    constexpr double turn = 36, step = 0.5;     // degrees; in steps, since fewer pictures cost less power
    const double turns = std::floor(seconds / (turning + resting));
    const double share = glm::smoothstep(0., turning, seconds - turns * (turning + resting));
    return std::floor((turns + share) * turn / step) * step;
}

void Shine::OnDraw(Engine::Painter &painter) {
    constexpr double reach = 40; // canvas units that it is seen beyond the control
    const Engine::Widget *lit = Next();
    if (!lit || !lit->Interactable) {
        mSeconds = 0;
        return;
    }
    if (InteractableInGroups()) mSeconds += painter.Seconds;

    Engine::Rect box = lit->Bounds();
    box.X -= Bounds().X;
    box.Y -= Bounds().Y;
    const double half = std::max(box.Width, box.Height) / 2 + reach;
    const double angle = DegreesAfter(mSeconds) * Engine::Pi / 180;
    const Engine::Painter::Clipped clipped(painter, box.Inset(-reach, -reach), {reach, reach, reach, reach});
    const Engine::Painter::Place here = painter.Here;
    painter.Here = here.Then(box.Center(), std::cos(angle), std::sin(angle));
    painter.Image({-half, -half, 2 * half, 2 * half}, Shown(), {0, 0, 1, 1}, Tint);
    painter.Here = here;
}

} // namespace Ordova
