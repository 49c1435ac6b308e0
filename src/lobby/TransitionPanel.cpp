#include "lobby/TransitionPanel.h"
#include "engine/core/World.h"

namespace Ordova {
inline namespace UI {

void TransitionPanel::SetArena(Engine::PicturePtr picture) {
    View.Arena->Picture = std::move(picture);
}
void TransitionPanel::OnFrame() {
    View.Dots->SetText(std::string(size_t(World().RealTime()) % 3 + 1, '.'));
}

} // namespace UI
} // namespace Ordova
