#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Turns an object clockwise without end, such as the rays behind a reward. The object is hidden while it
// stands still.
class UIAnimation : public VantikBehaviour {
public:
    Engine::Ref<Engine::SceneObject> AnimatedObject;
    double Speed = 60; // degrees a second

    static void TurnSlowly(Engine::SceneObject &rays); // from now on, behind what the player won

    void StartRotateAnimation() { SetTurning(true); }
    void StopRotateAnimation() { SetTurning(false); }

    void OnEnable() override { SetTurning(mTurns); }
    void OnFrame() override;

private:
    void SetTurning(bool turns);
    bool mTurns = false;
};

} // namespace UI
} // namespace Ordova
