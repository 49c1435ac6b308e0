#include "foundation/ui/ButtonAnimationHelper.h"
#include "engine/ui/Selectable.h"
#include "foundation/Logger.h"

namespace Ordova {
inline namespace UI {

void ButtonAnimationHelper::OnCreate() {
    auto *control = gameObject().Find<Engine::Selectable>();
    if (!control) {
        Logger::LogError("ButtonAnimationHelper.Initialize: This script must be attached to a Button.");
        return Destroy();
    }
    if (!TargetImage) TargetImage = gameObject().FindBelow<Engine::Image>();
    if (TargetImage) mNormalSprite = TargetImage->Picture;
    auto follow = [this](auto &event, bool &flag, bool value) {
        event.Add(Engine::Ref<Engine::Component>(this),
                  [this, &flag, value](auto &&...) { Set(flag, value); });
    };
    Engine::WidgetEvents &events = control->Events();
    follow(events.Selected, mIsSelected, true);
    follow(events.Deselected, mIsSelected, false);
    follow(events.Entered, mIsHighlighted, true);
    follow(events.Exited, mIsHighlighted, false);
}
void ButtonAnimationHelper::Set(bool &flag, bool value) {
    flag = value;
    UpdateState();
}
void ButtonAnimationHelper::OnDisable() {
    mIsSelected = mIsHighlighted = false;
    UpdateState();
}
void ButtonAnimationHelper::UpdateState() {
    if (!TargetImage) return;
    const bool highlighted = mIsSelected || mIsHighlighted;
    if (DisableTargetImageOnNormalState) TargetImage->SetEnabled(highlighted);
    TargetImage->Picture = highlighted ? HighlightedSprite : mNormalSprite;
}

} // namespace UI
} // namespace Ordova
