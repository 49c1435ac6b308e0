#include "foundation/ui/PanelAnimationManager.h"
#include "engine/core/World.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"
#include "foundation/Logger.h"

namespace Ordova {
inline namespace UI {

static constexpr double LeastScale = 0.95;

bool PanelAnimationManager::IsAnimationActive() const {
    return Engine::Tween::IsRunning(World(), mTween);
}

void PanelAnimationManager::Play(bool show) {
    Engine::Widget *panel = canvasGroup();
    const double from = panel ? panel->Alpha : 0, to = show ? 1 : 0;
    auto step = [this, from, to](double t) {
        Engine::Widget *widget = canvasGroup();
        if (!widget) return;
        widget->Alpha = Engine::Lerp(from, to, t);
        if (Rising)
            Rising->Object().Transform.LocalScale =
                Engine::Vector3(Engine::Lerp(LeastScale, 1, widget->Alpha));
    };
    auto done = [this, show] {
        Logger::Log(gameObject().Name + (show ? ": OnShowAnimationCompleted" : ": OnHideAnimationCompleted"),
                    LogLevel::Debug_2);
        if (Engine::Widget *widget = canvasGroup()) widget->Interactable = show;
        (show ? ShowAnimationCompleted : HideAnimationCompleted)();
    };
    mTween = Engine::Tween::Run(*this, Seconds, step, done, show ? Engine::Ease::Out : Engine::Ease::None);
}

void PanelAnimationManager::PlayShowAnimation() {
    Engine::Tween::Finish(World(), mTween);
    ShowAnimationStarted();
    Play(true);
}
void PanelAnimationManager::PlayHideAnimation() {
    Engine::Tween::Finish(World(), mTween);
    HideAnimationStarted();
    Play(false);
}

} // namespace UI
} // namespace Ordova
