#pragma once

namespace Engine {
class World;
}
namespace Ordova {

// The mouse pointer is the game's own hand, from the first picture on.
class HandPointer {
public:
    static void Point(const Engine::World &world);
    static void Grab(const Engine::World &world); // while something is being put somewhere
};

} // namespace Ordova
