#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/live/WireTypes.h"

namespace Ordova {
class V2CueBall;

// What a carom player sees of his last shot: the trail of his cue ball, and ghost balls where it started and
// where it first met each of the others. A component of carom tables.
class CaromBallTrace : public VantikBehaviour {
public:
    Engine::Ref<Engine::SceneObject> WhiteGhostBall, RedGhostBall, YellowGhostBall; // switched off

    void EnableBallTrace(V2CueBall &cueBall); // from now on
    void DisableBallTrace();                  // trails and ghost balls

    void ActivateGhostBall(Engine::SceneObject &ball, Engine::Vector3 position); // the first of a shot stays
    void DeactivateAllGhostBall();
    Engine::SceneObject *GetGhostBall(OrdovaNetwork::CaromBallType type) const;
};

} // namespace Ordova
