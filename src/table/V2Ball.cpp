#include "table/V2Ball.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderable.h"
#include "foundation/Extensions.h"
#include "foundation/IngameAudioManager.h"
#include "table/ShadowCaster.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableMatch.h"
#include "table/V2CameraManager.h"
#include "table/V2CueBall.h"

namespace Ordova {
using namespace Engine;
static constexpr double LowestHeight = -100; // whatever falls deeper missed the floor of the room

void V2Ball::InitReferences(Vector3 inactiveBallBed, TableMatch &match) {
    mInactiveBallBed = inactiveBallBed;
    mMatch = match;
    RenderedBall->Initialize(Object(), SynchronizedRenderObject::SynchronizationMode::Ball,
                             match.RenderScaleMultiplier());
}
void V2Ball::OnCreate() {
    Rigidbody().SetMaxAngularVelocity(MaxAngularVelocity);
    Rigidbody().SetWallRule(&Response);
    Rigidbody().ContactBegan.Add(this, &V2Ball::OnContact);
    Rigidbody().TriggerEntered.Add(this, &V2Ball::OnTrigger);
    LandingPosition = transform().Position();
    LandingRotation = transform().Rotation();
}
void V2Ball::OnStart() {
    mDrag = Rigidbody().Drag();
    mAngularDrag = Rigidbody().AngularDrag();
    if (mMatch && mMatch->GameAudioManager && audio())
        mMatch->GameAudioManager->RegisterAudioSource(AudioSourceType::Sfx, *audio());
}
void V2Ball::OnDisable() { // its moves die with its routines
    mIsMoving = mIsStateInSyncAndOnTable = false;
    Rigidbody().KeepAwake = false;
}

// ---- state ----
void V2Ball::SetState(BallState state) {
    SetLodRenderers(state == BallState::OnTable);
    mBallState = state;
}
void V2Ball::SetLodRenderers(bool enable) {
    if (!RenderedBall) return;
    std::vector<Renderable *> renderers;
    RenderedBall->Object().FindAll(renderers);
    for (Renderable *renderer : renderers) renderer->Visible = enable;
    if (auto *shadow = RenderedBall->Object().Find<ShadowCaster>())
        enable ? shadow->EnableShadow() : shadow->DisableShadow();
}
bool V2Ball::IsCueBall() const {
    return Object().Find<V2CueBall>() != nullptr;
}

// ---- each step ----
void V2Ball::OnStep() {
    SphereBody &body = Rigidbody();
    const bool asleep = body.IsSleeping();
    if (asleep && !mFirstPosSet && !body.IsKinematic()) {
        LandingPosition = transform().Position();
        LandingRotation = transform().Rotation();
        mFirstPosSet = true;
    }
    if (!body.IsKinematic()) {
        double drag = body.Drag(), angularDrag = body.AngularDrag();
        const bool onRail = transform().Position().y > 2 * Radius();
        mBrake.Apply(asleep || body.IsInMouth() || onRail, body.Velocity(), body.AngularVelocity(), mDrag,
                     mAngularDrag, drag, angularDrag);
        body.SetDrag(drag);
        body.SetAngularDrag(angularDrag);
    }
    // From where it is put then, it falls on to the room's floor, and is reported.
    if (!asleep && mBallState == BallState::OnTable && !HasMoves() && !mIsMoving &&
        transform().Position().y < LowestHeight)
        Sync({{0, -10, 0}, NoRotation, BallState::Out});
    if (HasMoves() && !mIsMoving) Start(CarryOutMoves());
}

// ---- moves ----
void V2Ball::Sync(const SyncData &data, std::function<void()> placed) {
    mSyncRequest = mFirstPosSet = true;
    mSyncData = data;
    mSyncPositionCallback = std::move(placed);
    if (data.State == BallState::OnTable) mIsStateInSyncAndOnTable = true;
    Rigidbody().KeepAwake = true;
}
void V2Ball::Restart() {
    SetState(BallState::OnTable);
    mRestartRequest = mFirstPosSet = true;
    Rigidbody().KeepAwake = true;
}
void V2Ball::MakeInactive(BallState state) {
    SetState(state);
    mInactiveState = state;
    mMakeInactiveRequest = mFirstPosSet = true;
    mRestartRequest = false;
    Rigidbody().KeepAwake = true;
}
Vector3 V2Ball::BedSlot() const {
    const Vector3 bed = mInactiveBallBed;
    return ID == 0 ? Vector3(bed.x, -bed.y, bed.z) : bed - Vector3(3 * ID - 3, 0, 0);
}
// To the bed first: whatever else was asked for comes after it.
Routine V2Ball::CarryOutMoves() {
    SphereBody &body = Rigidbody();
    mIsMoving = true;
    while (HasMoves()) {
        body.SetVelocity(Vector3(0));
        body.SetAngularVelocity(Vector3(0));
        body.SetKinematic(true);
        co_await PhysicsStep();
        if (mMakeInactiveRequest) {
            mMakeInactiveRequest = false;
            transform().SetPosition(BedSlot());
            SetState(mInactiveState);
            co_await PhysicsStep();
            continue; // it stays kinematic there
        }
        const bool restart = mRestartRequest;
        (restart ? mRestartRequest : mSyncRequest) = false;
        const SyncData place =
            restart ? SyncData{LandingPosition, LandingRotation, BallState::OnTable} : mSyncData;
        std::function<void()> placed;
        if (!restart) placed = std::exchange(mSyncPositionCallback, nullptr);
        transform().SetPosition(place.Position);
        transform().SetRotation(place.Rotation);
        co_await PhysicsStep();
        SetState(place.State);
        if (!mSyncRequest) mIsStateInSyncAndOnTable = false;
        body.SetKinematic(false);
        co_await PhysicsStep();
        if (placed) placed();
    }
    mIsMoving = body.KeepAwake = false;
}

// ---- contacts ----
void V2Ball::OnContact(const Contact &contact) {
    if (contact.Other.Tag == "Ball") SoundBallHit(contact);
    if (contact.Other.Tag == "Border")
        PlaySound(SfxType::CushionHit, 1 - std::exp(-CushionVolume * contact.Speed));
}
void V2Ball::SoundBallHit(const Contact &contact) { // only the faster one sounds
    if (Length(Rigidbody().Velocity()) <= Length(contact.OtherBody->Velocity())) return;
    const double power = BallVolume * contact.Speed * (1 + Random::Range(-20, 20) / 100.);
    PlaySound(SfxType::BallHitBall, 1 - std::pow(OtherExtensions::Map(power, 0, 10, 0, 1) - 1, 4),
              Lerp(0.95, 0.65, contact.Speed / 120));
}
void V2Ball::PlaySound(SfxType sound, double volume, double pitch) {
    if (!audio() || !mMatch || !mMatch->GameAudioManager) return;
    audio()->Pitch = pitch;
    audio()->Side = SideOfPicture();
    audio()->PlayOneShot(mMatch->GameAudioManager->GetClip(sound), volume);
}
double V2Ball::SideOfPicture() const {
    const auto &cameras = mMatch->GameCameraManager;
    const Camera *camera = cameras ? cameras->GetCurrentCamera() : nullptr;
    const Screen *screen = World().Try<Screen>();
    if (!camera || !screen) return 0;
    const Vector3 seen = camera->WorldToScreen(RenderedBall->GetUpdatedPosition());
    return seen.z > 0 ? StereoWidth * std::clamp(2 * seen.x / screen->Width() - 1, -1., 1.) : 0;
}
void V2Ball::OnTrigger(SceneObject &trigger) {
    const bool pocketed = trigger.Tag == "Pocket";
    if (!pocketed && trigger.Tag != "RoomFloor") return;
    const bool cloth = pocketed && mMatch && IsSnooker(mMatch->TheGameType);
    PlaySound(cloth ? SfxType::ClothPocketed : SfxType::BallPocketed);
    MakeInactive(pocketed ? BallState::Pocketed : BallState::Out);
}
} // namespace Ordova
