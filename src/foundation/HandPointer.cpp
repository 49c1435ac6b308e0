/*
 * Sets the mouse cursor to one of two hand pictures, open or grabbing. Each function keeps its
 * picture in a static of its own, which Show fills once and then reuses for every world passed
 * later.
 */
#include "foundation/HandPointer.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/CrossPlatformInput.h"

namespace Ordova {

static void Show(const Engine::World &world, const char *file, Engine::Vector2 hotspot,
                 Engine::PicturePtr &picture) {
    // While the world has no LayoutLibrary, picture stays empty and the next call tries again.
    if (auto *layouts = world.Try<Engine::LayoutLibrary>(); layouts && !picture)
        picture = layouts->Pictures.Read(file);
    CrossPlatformInput::SetCursor(picture, hotspot);
}

void HandPointer::Point(const Engine::World &world) {
    static Engine::PicturePtr picture; // read once
    Show(world, "pointer.png", {12, 2}, picture);
}
void HandPointer::Grab(const Engine::World &world) {
    static Engine::PicturePtr picture;
    Show(world, "pointer-grab.png", {18, 14}, picture);
}

} // namespace Ordova
