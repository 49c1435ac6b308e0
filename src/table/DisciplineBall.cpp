#include "table/DisciplineBall.h"
#include "engine/physics/SphereBody.h"
#include "match/V2VantikGameManager.h"
#include "table/V2Ball.h"

namespace Ordova {

void DisciplineBall::OnCreate() {
    mBallScript = Object().Find<V2Ball>();
    mBallScript->ID = Identify();
    rigidbody()->TriggerEntered.Add(this, &DisciplineBall::OnTrigger);
}
void DisciplineBall::InitReferences(V2VantikGameManager &gameManager) {
    mGameManager = gameManager;
}
void DisciplineBall::OnTrigger(Engine::SceneObject &trigger) {
    if (!mGameManager) return;
    if (trigger.Tag == "Pocket") mGameManager->InformBallPocketed(Object());
    if (trigger.Tag == "RoomFloor") mGameManager->InformBallJumpOffTable(Object());
}

} // namespace Ordova
