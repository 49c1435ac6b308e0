#include "foundation/HoldingHand.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"

namespace Ordova {
using Engine::Vector2;

bool IsHolding(const Engine::Touch &touch, const Engine::Screen &screen) {
    constexpr double sides = 0.07, aboveAndBelow = 0.04; // shares of the screen that hands reach over
    constexpr double tremble = 0.01;                     // share of its width
    const Vector2 place = touch.Start / Vector2(screen.Width(), screen.Height()),
                  toEdge = glm::min(place, 1. - place);
    return (toEdge.x < sides || toEdge.y < aboveAndBelow) &&
           glm::distance(touch.Position, touch.Start) < tremble * screen.Width();
}

} // namespace Ordova
