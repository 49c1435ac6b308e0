/*
 * Holds a shot until the next physics step, applies it there as impulse and spin, and passes the
 * ball's contacts and triggers on to the match. Hit only stores the request and plays the sound;
 * OnStep consumes it, so each request moves the ball once. InitReferences has to come before the
 * first shot, as Hit reads the cue's MaxPower through the match.
 */
#include "table/V2CueBall.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/render/LineRenderer.h"
#include "foundation/IngameAudioManager.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableMatch.h"
#include "table/V2Ball.h"
#include "table/V2Cue.h"

namespace Ordova {
using namespace Engine;

void V2CueBall::OnCreate() {
    mBallScript = Object().Find<V2Ball>();
    rigidbody()->ContactBegan.Add(this, &V2CueBall::OnContact);
    rigidbody()->TriggerEntered.Add(this, &V2CueBall::OnTrigger);
}
void V2CueBall::OnStart() {
    // Without a drawn ball or a line on it mLineRenderer stays empty, and both helper line methods
    // then do nothing.
    if (mBallScript->RenderedBall) mLineRenderer = mBallScript->RenderedBall->Object().Find<LineRenderer>();
    DisableHelperLine();
}
void V2CueBall::InitReferences(TableMatch &match) {
    mMatch = match;
}

double V2CueBall::GetRadius() const {
    return rigidbody()->Radius();
}
BallState V2CueBall::BallState() const {
    return mBallScript->State();
}
SynchronizedRenderObject &V2CueBall::SyncRendererObject() const {
    return *mBallScript->RenderedBall;
}
Transform &V2CueBall::RendererTransform() const {
    return SyncRendererObject().transform();
}
void V2CueBall::DrawHelperLine(Vector3 position) {
    if (!mLineRenderer) return;
    mLineRenderer->Points = {RendererTransform().Position(), position};
    mLineRenderer->SetEnabled(true);
}
void V2CueBall::DisableHelperLine() {
    if (!mLineRenderer) return;
    mLineRenderer->Points.clear();
    mLineRenderer->SetEnabled(false);
}

// ---- shots ----
void V2CueBall::Hit(const OrdovaNetwork::HitBallData &shot) {
    if (shot.CuePower <= 0) return;
    // A second shot before the next step replaces the first.
    mHitRequest = shot;
    mBallScript->PlaySound(SfxType::CueHit, shot.CuePower / mMatch->Cue->MaxPower);
}
void V2CueBall::OnStep() {
    if (!mHitRequest) return;
    const auto [force, torque] = Of(*std::exchange(mHitRequest, {}), GetRadius());
    // Looks for neighbours while the ball still lies where the stroke met it.
    ReportTouchingBall(force);
    rigidbody()->SetMaxAngularVelocity(maxAngularVelo);
    rigidbody()->AddImpulse(force);
    rigidbody()->AddTorqueImpulse(torque);
}
// The solver reports a ball that touched the cue ball before the stroke only if the stroke drives into it.
void V2CueBall::ReportTouchingBall(Vector3 direction) {
    const double reach = GetRadius() + World().Get<PhysicsScene>().Solver.TouchGap;
    for (SceneObject *ball : World().Get<PhysicsScene>().Overlap(transform().Position(), reach,
                                                                 PhysicsScene::Layer(Object().Layer)))
        if (ball != &Object() &&
            glm::dot(ball->Transform.Position() - transform().Position(), direction) <= 0)
            mMatch->InformPlayedAwayFrom(*ball);
}

// ---- reports ----
void V2CueBall::OnContact(const Contact &contact) {
    if (!mMatch) return;
    if (contact.Other.Tag == "Ball") mMatch->InformCueBallHit(contact.Other, Object());
    if (contact.Other.Tag == "Border") mMatch->InformCueBallHitRails();
}
void V2CueBall::OnTrigger(SceneObject &trigger) {
    // Contacts and triggers that come before InitReferences are dropped.
    if (!mMatch || mMatch->PocketlessGameType()) return; // there V2CaromBall reports
    const bool pocketed = trigger.Tag == "Pocket";
    if (!pocketed && trigger.Tag != "RoomFloor") return;
    pocketed ? mMatch->InformCueBallPocketed() : mMatch->InformCueBallJumpOffTable();
}
} // namespace Ordova
