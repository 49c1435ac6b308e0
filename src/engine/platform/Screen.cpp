#include "engine/platform/Screen.h"
#include "engine/core/World.h"
#include <algorithm>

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
int Screen::RefreshesAPicture(int refreshRate, Pace pace) {
    constexpr int fewest = 54; // pictures a second that look as smooth as 60
    if (pace == Pace::Free) return 0;
    return std::max(1, refreshRate / (pace == Pace::Half ? fewest / 2 : fewest));
}
} // namespace Engine
