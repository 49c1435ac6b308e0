#pragma once
#include "engine/core/SceneObject.h"
#include "realtime/wire/WireTypes.h"

namespace Ordova {
class CaromTable;
class V2CaromBall;
class V2VantikPlayer;
inline namespace UI {
class V2VantikGameManager;
}

// What a carom player sees of his last shot: the trail of his cue ball, and ghost balls where it started and
// where it first met each of the others. Made by the game manager, once the table stands.
class CaromBallTrace {
public:
    explicit CaromBallTrace(V2VantikGameManager &gameManager);

    void EnableBallTraceForCurrentPlayer();
    void EnableBallTraceForThisPlayer(); // at this device
    void DisableBallTrace();             // trails and ghost balls

    void ActivateGhostBall(Engine::SceneObject &ball, Engine::Vector3 position); // the first of a shot stays
    void DeactivateAllGhostBall();
    Engine::SceneObject *GetGhostBall(OrdovaNetwork::CaromBallType type) const;

private:
    void Enable(const V2VantikPlayer &player);
    Engine::Ref<V2VantikGameManager> mVantikGameManager;
    Engine::Ref<V2CaromBall> mWhiteBall, mYellowBall;
    Engine::Ref<CaromTable> mCaromTable;
};

} // namespace Ordova
