#include "match_ui/SceneTransitionPanel.h"
#include "engine/core/World.h"

namespace Ordova::inline UI {

void SceneTransitionPanel::OnFrame() {
    View.Dots->SetText(std::string(size_t(mTime) % 3 + 1, '.'));
    mTime += World().FrameTime();
}

} // namespace Ordova::inline UI
