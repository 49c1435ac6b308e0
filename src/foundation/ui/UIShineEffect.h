#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Sweeps a shine across an element a few times, pauses, and does it again. Goes on where it was when its
// object was hidden meanwhile.
class UIShineEffect : public VantikBehaviour {
public:
    Engine::Ref<Engine::SceneObject> Shine;
    Engine::Vector2 StartPosition{0}, EndPosition{0};             // of its Transform, canvas units
    int RepeatCount = 0;                                          // a cycle has one sweep more
    double RepeatIntervalSecond = 0, AnimationIntervalSecond = 1; // pauses after a sweep, and after a cycle
    double Speed = 1;                                             // sweeps a second
    bool PlayOnStart = false;

    void Play(); // from the beginning
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override { StopAll(); }

private:
    Engine::Routine ShineEffect();
    void Place(double share);
    bool mPlaying = false;
    double mShineTime = 0;
    int mSweeps = 0; // finished in this cycle
};

} // namespace UI
} // namespace Ordova
