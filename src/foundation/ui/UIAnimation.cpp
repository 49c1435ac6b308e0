#include "foundation/ui/UIAnimation.h"
#include "engine/core/World.h"

namespace Ordova {
inline namespace UI {

void UIAnimation::TurnSlowly(Engine::SceneObject &rays) {
    auto &turning = rays.Add<UIAnimation>();
    turning.AnimatedObject = rays;
    turning.Speed = 6;
    turning.StartRotateAnimation();
}

void UIAnimation::SetTurning(bool turns) {
    mTurns = turns;
    if (AnimatedObject) AnimatedObject->SetActive(turns);
}
void UIAnimation::OnFrame() {
    if (!mTurns || !AnimatedObject) return;
    Engine::Quaternion &rotation = AnimatedObject->Transform.LocalRotation;
    rotation = rotation * Engine::AngleAxis(Speed * World().RealFrameTime(), {0, 0, -1});
}

} // namespace UI
} // namespace Ordova
