#include "table/V2CaromBall.h"
#include "engine/physics/SphereBody.h"
#include "engine/render/LineRenderer.h"
#include "foundation/Logger.h"
#include "match/V2PlayerManager.h"
#include "match/V2VantikGameManager.h"
#include "table/CaromBallTrace.h"
#include "table/SynchronizedRenderObject.h"
#include "table/V2Ball.h"
#include "table/V2Cue.h"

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
    if (mTrailRenderer) DisableTrailRenderer();
}
void V2CaromBall::InitReferences(V2VantikGameManager &gameManager) {
    DisciplineBall::InitReferences(gameManager);
    if (gameManager.Cue) gameManager.Cue->CueBallHit.Add(this, &V2CaromBall::MarkStart);
}
void V2CaromBall::EnableTrailRenderer() {
    mTrailRenderer->SetEnabled(true);
}
void V2CaromBall::DisableTrailRenderer() {
    mTrailRenderer->Clear();
    mTrailRenderer->SetEnabled(false);
}

// ---- the ball trace ----
bool V2CaromBall::IsCurrentCueBall() const {
    return mGameManager && mGameManager->GamePlayerManager && mGameManager->BallTrace() &&
           mGameManager->GamePlayerManager->CurrentPlayer()->CaromBall == BallType;
}
void V2CaromBall::MarkStart() {
    if (IsCurrentCueBall())
        mGameManager->BallTrace()->ActivateGhostBall(Object(),
                                                     mBallScript->RenderedBall->GetUpdatedPosition());
}
void V2CaromBall::OnStep() { // a ball that somebody puts elsewhere leaves no trail
    if (mTrailRenderer && rigidbody()->IsKinematic()) mTrailRenderer->Clear();
}
void V2CaromBall::OnContact(const Contact &contact) {
    if (mTrailRenderer && mTrailRenderer->Enabled() && contact.Other.Tag != "Base")
        mTrailRenderer->Record((contact.Point + contact.Normal * rigidbody()->Radius()) *
                               mGameManager->RenderScaleMultiplier());
    if (contact.Other.Tag == "Border" && mGameManager) mGameManager->InformBallHitRails(Object());
    if (contact.Other.Tag == "Ball" && IsCurrentCueBall())
        mGameManager->BallTrace()->ActivateGhostBall(
            contact.Other, contact.Other.Find<V2Ball>()->RenderedBall->transform().Position());
}
} // namespace Ordova
