#include "match_ui/SceneTransitionPanel.h"
#include "engine/core/World.h"

namespace Ordova {
inline namespace UI {

void SceneTransitionPanel::ShowPanel() {
    mTime = 0;
    mOpens = false;
    View.Root->Alpha = 1;
    View.Root->BlocksTouches = true;
    View.Strip->Alpha = 0;
    gameObject().SetActive(true);
}

void SceneTransitionPanel::OnFrame() {
    constexpr double moment = 0.5, fadeSeconds = 0.3;
    mTime += World().FrameTime();
    if (mTime > moment && !mOpens) View.Strip->Alpha = 1;
    View.Dots->SetText(std::string(size_t(mTime) % 3 + 1, '.'));
    if (!mOpens) return;
    View.Root->BlocksTouches = false;
    View.Root->Alpha = Engine::MoveTowards(View.Root->Alpha, 0, World().FrameTime() / fadeSeconds);
    if (View.Root->Alpha == 0) gameObject().SetActive(false);
}

} // namespace UI
} // namespace Ordova
