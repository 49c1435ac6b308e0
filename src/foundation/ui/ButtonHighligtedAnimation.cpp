#include "foundation/ui/ButtonHighligtedAnimation.h"
#include "engine/core/World.h"
#include "engine/ui/Tween.h"
#include "engine/ui/Widget.h"

namespace Ordova {
inline namespace UI {

void ButtonHighligtedAnimation::OnCreate() {
    Engine::WidgetEvents &events = rectTransform()->Events();
    events.Selected.Add(this, &ButtonHighligtedAnimation::ButtonAnimation);
    events.Deselected.Add(this, &ButtonHighligtedAnimation::Rest);
}
void ButtonHighligtedAnimation::ButtonAnimation() {
    Rest();
    const auto step = [this](double t) {
        const double in = t < 0.5 ? 2 * t : 2 - 2 * t;
        transform().LocalScale = Engine::Vector3(Engine::Lerp(1, TargetScale, in));
    };
    mTween = Engine::Tween::Run(*this, 2 / Speed, step, {}, Engine::Ease::None);
}
void ButtonHighligtedAnimation::Rest() {
    Engine::Tween::Stop(World(), mTween);
    transform().LocalScale = Engine::Vector3(1);
}

} // namespace UI
} // namespace Ordova
