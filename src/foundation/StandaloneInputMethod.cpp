#include "foundation/StandaloneInputMethod.h"
#include "engine/core/World.h"

namespace Ordova {

StandaloneInputMethod::StandaloneInputMethod(Engine::World &world)
    : mInput(world.Get<Engine::Input>()), mScreen(world.Get<Engine::Screen>()) {}

Engine::Vector3 StandaloneInputMethod::GetAxis() {
    if (IsMouseOutsideScreen()) return {};
    return {mInput.PointerDelta() * AxisPerPixel, 0};
}

bool StandaloneInputMethod::IsMouseOutsideScreen() const {
    const auto at = mInput.Pointer();
    return at.x < 0 || at.y < 0 || at.x > mScreen.Width() || at.y > mScreen.Height();
}

} // namespace Ordova
