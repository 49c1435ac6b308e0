#include "table/V2CaromBall.h"
#include "engine/physics/SphereBody.h"
#include "engine/render/LineRenderer.h"
#include "foundation/Logger.h"
#include "table/CaromBallTrace.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableMatch.h"
#include "table/V2Ball.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"

namespace Ordova {
using namespace Engine;

void V2CaromBall::OnCreate() {
    DisciplineBall::OnCreate();
    if (BallType == OrdovaNetwork::CaromBallType::None)
        Logger::LogError("CaromBall not defined! : " + Object().Name);
    rigidbody()->ContactBegan.Add(this, &V2CaromBall::OnContact);
}
void V2CaromBall::OnStart() {
    if (mBallScript->RenderedBall)
        mTrailRenderer = mBallScript->RenderedBall->Object().FindBelow<TrailRenderer>();
    DisableTrailRenderer();
}
void V2CaromBall::InitReferences(TableMatch &match) {
    DisciplineBall::InitReferences(match);
    match.Cue->CueBallHit.Add(this, &V2CaromBall::MarkStart);
}
void V2CaromBall::EnableTrailRenderer() {
    mTrailRenderer->SetEnabled(true);
}
void V2CaromBall::DisableTrailRenderer() {
    if (!mTrailRenderer) return;
    mTrailRenderer->Clear();
    mTrailRenderer->SetEnabled(false);
}

// ---- the ball trace ----
CaromBallTrace &V2CaromBall::Trace() const {
    return *Object().FindAbove<CaromBallTrace>();
}
bool V2CaromBall::IsCurrentCueBall() const {
    return mMatch && mMatch->Cue->TheCueBall && &mMatch->Cue->TheCueBall->Object() == &Object();
}
void V2CaromBall::MarkStart() {
    if (IsCurrentCueBall())
        Trace().ActivateGhostBall(Object(), mBallScript->RenderedBall->GetUpdatedPosition());
}
void V2CaromBall::OnStep() { // a ball that somebody puts elsewhere leaves no trail
    if (mTrailRenderer && rigidbody()->IsKinematic()) mTrailRenderer->Clear();
}
void V2CaromBall::OnContact(const Contact &contact) {
    if (mTrailRenderer && mTrailRenderer->Enabled() && contact.Other.Tag != "Base")
        mTrailRenderer->Record((contact.Point + contact.Normal * rigidbody()->Radius()) *
                               mMatch->RenderScaleMultiplier());
    if (contact.Other.Tag == "Border" && mMatch) mMatch->InformBallHitRails(Object());
    if (contact.Other.Tag == "Ball" && IsCurrentCueBall())
        Trace().ActivateGhostBall(contact.Other,
                                  contact.Other.Find<V2Ball>()->RenderedBall->transform().Position());
}
} // namespace Ordova
