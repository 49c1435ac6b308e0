#include "foundation/ui/TextureAnimator.h"
#include "engine/core/World.h"
#include "engine/render/MeshRenderer.h"

namespace Ordova {
inline namespace UI {

void TextureAnimator::OnFrame() {
    auto *mesh = renderer<Engine::MeshRenderer>();
    if (!mesh) return;
    const double seconds = World().FrameTime();
    mesh->Pattern.x = Engine::Repeat(mesh->Pattern.x + SpeedX * seconds, 1);
    mesh->Pattern.y = Engine::Repeat(mesh->Pattern.y + SpeedY * seconds, 1);
}

} // namespace UI
} // namespace Ordova
