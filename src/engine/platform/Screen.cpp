#include "engine/platform/Screen.h"
#include "engine/core/World.h"

namespace Engine {
Screen::Screen(World &world, int width, int height) : mWorld(world), mWidth(width), mHeight(height) {
    world.Provide(*this);
}
Screen::~Screen() {
    mWorld.Withdraw(*this);
}
void Screen::Resize(int width, int height) {
    if (width <= 0 || height <= 0 || (width == mWidth && height == mHeight)) return; // minimised, or no news
    mWidth = width;
    mHeight = height;
    IsDue = true;
    Changed();
}
} // namespace Engine
