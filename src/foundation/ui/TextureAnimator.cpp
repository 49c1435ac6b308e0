#include "foundation/ui/TextureAnimator.h"
#include "engine/core/World.h"
#include "engine/render/Renderable.h"

namespace Ordova::inline UI {

void TextureAnimator::OnFrame() {
    auto *shown = gameObject().Find<Engine::Renderable>();
    if (!shown || !shown->Material) return;
    const double seconds = World().FrameTime();
    mOffset = {Engine::Repeat(mOffset.x + SpeedX * seconds, 1),
               Engine::Repeat(mOffset.y + SpeedY * seconds, 1)};
    shown->Material->Set(Offset, mOffset);
}

} // namespace Ordova::inline UI
