#pragma once

namespace Engine {
class Screen;
struct Touch;
} // namespace Engine

namespace Ordova {

// Does that finger only hold the device? It went down near the edge of the screen and has not moved since,
// but for a tremble. Such a hand blocks nothing: any other finger comes before it.
bool IsHolding(const Engine::Touch &touch, const Engine::Screen &screen);

} // namespace Ordova
