#include "foundation/ui/MaterialPropertyAnimator.h"
#include "engine/core/World.h"
#include "engine/render/Renderable.h"

namespace Ordova {
inline namespace UI {

void MaterialPropertyAnimator::OnFrame() {
    auto *shown = gameObject().Find<Engine::Renderable>();
    if (!shown || !shown->Material) return;
    for (const Meta &meta : PropertyAnimatorMetas) shown->Material->Set(meta.Property, meta.Curve(mSeconds));
    mSeconds += World().FrameTime();
}

} // namespace UI
} // namespace Ordova
