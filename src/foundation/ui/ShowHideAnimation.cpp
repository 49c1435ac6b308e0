#include "foundation/ui/ShowHideAnimation.h"
#include "engine/core/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Tween.h"

namespace Ordova {
inline namespace UI {

bool ShowHideAnimation::IsAnimationActive() const {
    return Engine::Tween::IsRunning(World(), mTween);
}

void ShowHideAnimation::Play(bool show, bool isInputAffected) {
    Engine::Widget &overlay = *canvasGroup();
    double from = show && !gameObject().Active() ? 0 : overlay.Alpha;
    if (IsAnimationActive()) {
        if (show == mShowing) return;
        Engine::Tween::Finish(World(), mTween);
    }
    mShowing = show;
    overlay.Alpha = from;
    overlay.Interactable = overlay.BlocksTouches = show;
    if (isInputAffected) {
        mBlocked = gameObject().FindAbove<Engine::Canvas>();
        if (mBlocked) mBlocked->ReceivesTouches = false;
    }
    mTween = Engine::Tween::Run(
        *this, ANIMATION_DURATION,
        [this, from, show](double t) { canvasGroup()->Alpha = Engine::Lerp(from, show ? 1 : 0, t); },
        [this, show] {
            (show ? ShowAnimationCompleted : HideAnimationCompleted)();
            if (!IsAnimationActive()) LetTouchesIn(); // else a handler asked for the next movement
        });
}
void ShowHideAnimation::LetTouchesIn() {
    if (mBlocked) mBlocked->ReceivesTouches = true;
    mBlocked = nullptr;
}

} // namespace UI
} // namespace Ordova
