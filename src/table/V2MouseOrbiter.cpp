#include "table/V2MouseOrbiter.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "foundation/SettingsManager.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableMatch.h"
#include "table/TableTouch.h"
#include "table/TargetBallFocusCam.h"
#include "table/V2AimHelper.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"

namespace Ordova {
inline namespace UI {
using namespace Engine;

// Share of a rise for which it goes on looking ahead, so that the far end of the table stays in the picture.
constexpr double RisesAhead = 0.6;

void V2MouseOrbiter::Initialize(TableMatch &match) {
    mMatch = match;
}
void V2MouseOrbiter::OnCreate() {
    mFirstDistance = mLerpedDistance = Distance;
    mRotation = transform().Rotation();
    const Vector3 angles = transform().EulerAngles();
    mX = angles.y, mY = angles.x;
}
void V2MouseOrbiter::OnStart() {
    if (!mMatch) return;
    mSensitivity = mMatch->GameSettingsManager().CameraSensitivityMultiplier();
    mPreciseSensitivity = mMatch->GameSettingsManager().AimSensitivityMultiplier();
}

void V2MouseOrbiter::OnFrame() {
    if (Target) Drag();
}
void V2MouseOrbiter::Drag() {
    const Touch *touch = TableTouch(World());
    mFinger.Follow(World(), touch);
    if (!touch) return TurnForLesson();
    if (touch->Delta == Vector2(0) || !EnableOrbit || !mMatch) return;

    const auto &screen = World().Get<Screen>();
    double right = touch->Delta.x / screen.Width(), up = touch->Delta.y / screen.Height();
    const V2CameraManager &cameras = *mMatch->GameCameraManager;
    if (cameras.CurrentCameraType() == V2CameraType::TargetBallFocusCam) {
        up = 0; // the focus camera's own
        if (cameras.Focus().IgnoresTurning() || mFinger.GoesUpright()) right = 0;
    }
    const double gain = Speed * DragFrame;
    mX = mMatch->Cue->AimHelperLine->Turn(
        mX, {mFinger, [&](double share) { return share * gain * Xspeed * right; }, mSensitivity,
             [this](const SceneObject *ball) { return PreciseFactor(ball); }});
    if (std::abs(touch->Delta.y) > std::abs(touch->Delta.x))
        mY -= gain * Yspeed * PitchShare * up * mSensitivity;
}

double V2MouseOrbiter::PreciseFactor(const SceneObject *ball) const {
    const double scale = mMatch->RenderScaleMultiplier();
    const double nearness =
        ball ? InverseLerp(TargetBallDistanceMax, TargetBallDistanceMin,
                           scale * scale *
                               LengthSquared(ball->Transform.Position() -
                                             mMatch->Cue->TheCueBall->transform().Position()))
             : 0;
    return PreciseShare * mPreciseSensitivity * FocusMultiplier *
           Engine::Lerp(SensitivityMultiplierMin, SensitivityMultiplierMax, nearness);
}

void V2MouseOrbiter::TurnForLesson() {
    const ControlLesson &lesson = mMatch->Lesson();
    if (!lesson.IsCameraTutorialPlaying) return;
    const Vector2 moved = 20. * Vector2(lesson.SimulatedAxisX, lesson.SimulatedAxisY);
    const double gain = Speed * World().FrameTime();
    const auto &screen = World().Get<Screen>();
    mX += gain * Xspeed * moved.x / screen.Width();
    if (std::abs(moved.y) > std::abs(moved.x)) mY -= gain * Yspeed * moved.y / screen.Height();
}

void V2MouseOrbiter::OnAfterFrame() {
    if (!Target) return;
    if (Leader) mX = Leader->mX;
    mY = IsYRotationLocked ? 25 : ClampAngle(mY, YminLimit, YmaxLimit);
    const double share = Lerp ? LerpSpeed * World().FrameTime() : 1;
    mLerpedDistance = Engine::Lerp(mLerpedDistance, Distance, share);
    const double pitch = std::max(mY, LeastPitch), rise = RiseOver(pitch);
    mRotation = Slerp(mRotation, FromEuler({pitch + rise * (1 - RisesAhead), mX, 0}), share);
    const Vector3 anchor = DistanceFollow ? Target->Transform.Position() : LastCueBallPos;
    transform().SetRotation(mRotation);
    transform().SetPosition(anchor + mRotation * FromEuler({rise * RisesAhead, 0, 0}) *
                                         Vector3(mOffset, -mLerpedDistance));
}
// Degrees that are missing until it looks down on the target as it must.
double V2MouseOrbiter::RiseOver(double pitch) const {
    return std::max(0., LeastSight - pitch - std::atan2(mOffset.y, mLerpedDistance) * RadiansToDegrees);
}

double V2MouseOrbiter::ClampAngle(double angle, double min, double max) {
    if (angle < -360) angle += 360;
    if (angle > 360) angle -= 360;
    return std::clamp(angle, min, max);
}

} // namespace UI
} // namespace Ordova
