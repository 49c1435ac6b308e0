#include "table/DisciplineBall.h"
#include "engine/physics/SphereBody.h"
#include "table/TableMatch.h"
#include "table/V2Ball.h"

namespace Ordova {

void DisciplineBall::OnCreate() {
    mBallScript = Object().Find<V2Ball>();
    mBallScript->ID = Identify();
    rigidbody()->TriggerEntered.Add(this, &DisciplineBall::OnTrigger);
}
void DisciplineBall::InitReferences(TableMatch &match) {
    mMatch = match;
}
void DisciplineBall::OnTrigger(Engine::SceneObject &trigger) {
    if (!mMatch) return;
    if (trigger.Tag == "Pocket") mMatch->InformBallPocketed(Object());
    if (trigger.Tag == "RoomFloor") mMatch->InformBallJumpOffTable(Object());
}

} // namespace Ordova
