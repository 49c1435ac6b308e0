#include "foundation/ui/UIShineEffect.h"
#include "engine/core/World.h"

namespace Ordova {
inline namespace UI {

void UIShineEffect::OnStart() {
    if (PlayOnStart) Play();
}
void UIShineEffect::OnEnable() {
    if (mPlaying) Start(ShineEffect());
}
void UIShineEffect::Play() {
    StopAll();
    mPlaying = true;
    mShineTime = 0;
    mSweeps = 0;
    if (Live()) Start(ShineEffect());
}

void UIShineEffect::Place(double share) {
    const Engine::Vector2 at = StartPosition + (EndPosition - StartPosition) * Engine::Clamp01(share);
    if (Shine) Shine->Transform.LocalPosition = {at.x, at.y, 0};
}

Engine::Routine UIShineEffect::ShineEffect() {
    while (true) {
        while (mSweeps <= RepeatCount) {
            for (; mShineTime <= 1; mShineTime += World().FrameTime() * Speed) {
                Place(mShineTime);
                co_await Engine::NextFrame();
            }
            mShineTime = 0;
            ++mSweeps;
            Place(1);
            co_await Engine::Seconds(RepeatIntervalSecond);
        }
        mSweeps = 0;
        co_await Engine::Seconds(AnimationIntervalSecond);
    }
}

} // namespace UI
} // namespace Ordova
