/*
 * Turns touches, power and spin, or poses received from elsewhere, into the place of the cue, and
 * its forward axis into shots. Each frame first advances a stroke on show, then lets an enabled
 * cue aim and ease its elevation, and last draws it towards a received pose. After the frame
 * ForceDirection is taken from the transform, and Hit and PlannedShot use that stored value. A
 * received pose would pull against the player's aiming, so EnableCue and DisableCue both drop it.
 * Poses go out through one delayed task that all requests share.
 */
#include "table/V2Cue.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "engine/physics/SphereBody.h"
#include "engine/platform/Screen.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/Extensions.h"
#include "foundation/FormatText.h"
#include "foundation/HoldingHand.h"
#include "foundation/Logger.h"
#include "foundation/SettingsManager.h"
#include "table/CueAutoAimer.h"
#include "table/CueStickModelManager.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableGeometry.h"
#include "table/TableMatch.h"
#include "table/TableTouch.h"
#include "table/V2AimHelper.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "table/V2CueBall.h"
#include "table/V2MouseOrbiter.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace Engine;
using OrdovaNetwork::CueSyncData;

void V2Cue::OnCreate() {
    CueOrbiter = Object().Find<V2MouseOrbiter>();
    AimHelperLine = Object().Find<V2AimHelper>();
    AutoAimer = Object().Find<CueAutoAimer>();
    // EaseElevation changes the orbiter's limit later, so the resting value has to be read here.
    // It is the floor of the elevation from then on.
    DefaultHeightLimit = CueOrbiter->FixedLimit();
}
void V2Cue::OnStart() {
    mSensitivity = Match->GameSettingsManager().CameraSensitivityMultiplier();
    mPreciseSensitivity = Match->GameSettingsManager().AimSensitivityMultiplier();
}
V2CameraManager &V2Cue::Cameras() const {
    return *Match->GameCameraManager;
}

void V2Cue::Init() {
    MouseAimEnabled = true;
    DisableCue();
    CueHelp->Transform.LocalScale *= Match->RenderScaleMultiplier();
    RenderedCue->Initialize(Object(), SynchronizedRenderObject::SynchronizationMode::World,
                            Match->RenderScaleMultiplier());
}
void V2Cue::SetCueBallTarget(V2CueBall &cueBall) {
    TheCueBall = cueBall;
    CueOrbiter->Target = cueBall.Object();
    AimHelperLine->SetCueBall(cueBall);
}

void V2Cue::EnableCue() {
    // A stroke still on show would keep moving the cue in ShowStroke while the player aims.
    mStroke.reset();
    mEnableLowering = true;
    mAdjustAimDistance = false;
    mReceivedPose.reset();
    CueOrbiter->SetEnabled(true);
    Cameras().SwitchState(V2CamManagerState::Aim);
    mIsCueEnabled = true;
    RequestSync();
    AutoAimer->CheckAutoAim();
}
// Strike sets mStroke before it calls this, so SetRenderers(false) takes away the aim line but
// leaves the striking cue. Forgetting the last sent pose lets the next turn send its first one
// even if the cue has not moved since.
void V2Cue::DisableCue() {
    SetRenderers(false);
    mEnableLowering = mAdjustAimDistance = mIsCueEnabled = false;
    mReceivedPose.reset();
    CueOrbiter->SetEnabled(false);
    Stop("SendCueSync");
    mLastSentPose.reset();
    mCuePower = 0;
    CueDisabled();
}
void V2Cue::Strike() {
    if (CueStickModelManager->ShouldRender && !mStroke) {
        const Vector3 tip = transform().Position(), way = transform().Forward();
        const Vector3 ball = TheCueBall->transform().Position();
        // Finds where the cue's axis enters the ball: middle is the way to the axis point nearest
        // the centre, beside that point's distance from the centre, deep half the chord inside the
        // ball. With radius 0.5, beside 0.3 and middle 2, deep is 0.4 and the tip touches after
        // 1.6 units. If the axis misses the ball, deep is 0 and the nearest point is taken.
        const double middle = dot(ball - tip, way), beside = Length(ball - tip - middle * way),
                     radius = TheCueBall->GetRadius();
        const double deep = std::sqrt(std::max(radius * radius - beside * beside, 0.));
        mStroke = {tip + (middle - deep) * way, ball, World().Time()};
    }
    DisableCue();
    ShowStroke();
}
void V2Cue::ShowStroke() {
    if (!mStroke) return;
    const Vector3 on = Normalized(TransformExtensions::Get2DPosition(transform().Forward()));
    // A ball that comes back past its start counts as 0. The tip starts at half the ball's pace
    // and then falls further behind: with FollowThrough 2 and a ball 4 units gone, it has advanced
    // 2 * (1 - exp(-1)) = 1.26 units.
    const double gone = dot(TheCueBall->transform().Position() - mStroke->Ball, on);
    const double followed = 1 - std::exp(-std::max(gone, 0.) / 2 / FollowThrough); // never into the ball
    transform().SetPosition(mStroke->Contact + FollowThrough * followed * on);
    if (World().Time() < mStroke->Start + GoneAfter) return;
    // Must come first, because SetRenderers keeps the cue shown as long as mStroke is set.
    mStroke.reset();
    SetRenderers(false);
}
bool V2Cue::IsReady() const {
    if (!Match->IsGameStarted) return false;
    if (Match->IsTutorial) return Match->Lesson().IsPowerBarTutorialPlaying;
    return mIsCueEnabled && Match->IsAvailableToPlay();
}
// OnFrame calls this in every frame of aiming, so the models are updated only when their
// visibility changes. Aim line and marker follow render alone and vanish while the cue still
// strikes.
void V2Cue::SetRenderers(bool render) {
    const bool shown = render || mStroke;
    const bool changed = std::exchange(CueStickModelManager->ShouldRender, shown) != shown;
    render ? AimHelperLine->Enable() : AimHelperLine->Disable();
    CueHelp->SetActive(render);
    if (changed) CueStickModelManager->UpdateCueStickModels();
}
void V2Cue::SetCueSticksDirty(bool user, bool opponent) {
    CueStickModelManager->IsUserCuestickDirty = user;
    CueStickModelManager->IsOpponentCuestickDirty = opponent;
}

// NoteAiming comes before EaseElevation because it clears mAdjustAimDistance: the elevation can
// move again in the same frame in which aiming resumes.
void V2Cue::OnFrame() {
    ShowStroke();
    if (!Match->IsGameStarted) return;
    if (mIsCueEnabled && Match->IsAvailableToPlay()) {
        AimFromAbove();
        NoteAiming();
        EaseElevation();
        SetRenderers(true);
    }
    FollowReceivedPose();
}
void V2Cue::OnAfterFrame() {
    if (!TheCueBall) return;
    ForceDirection = transform().Forward();
    ForceDirection.y = VerticalDownForce;
    MarkAim();
}
void V2Cue::MarkAim() {
    constexpr double Reach = 20; // units
    const Transform &cue = transform();
    const auto hit = TheCueBall->rigidbody()->Cast(cue.Position(), 0, cue.Forward(), Reach);
    // Without a hit the marker keeps its last place.
    if (!hit) return;
    CueHelp->Transform.SetPosition(hit->Point * Match->RenderScaleMultiplier());
    CueHelp->Transform.SetRotation(LookRotation(cross(cue.Right(), hit->Normal), hit->Normal));
}

void V2Cue::AimFromAbove() {
    const Touch *touch = TableTouch(World());
    mFinger.Follow(World(), touch);
    if (!touch || !MouseAimEnabled || Cameras().CurrentCameraType() != V2CameraType::TopCam ||
        Cameras().IsQuickTop || Match->Lesson().IsCameraTutorialPlaying)
        return;
    const auto fromBall = [this](Vector2 pixel) {
        return TransformExtensions::Get2DPosition(Cameras().TablePlace(pixel) -
                                                  TheCueBall->transform().Position());
    };
    const Vector3 finger = fromBall(touch->Position), before = fromBall(touch->Position - touch->Delta);
    double yaw = transform().EulerAngles().y;
    if (PointsTheCue(*touch)) {
        if (finger != Vector3(0)) yaw = ToEuler(LookRotation(finger)).y;
    } else if (touch->Delta != Vector2(0)) {
        // Angle round the ball for the first share of this frame's finger path. A whole path of 10
        // degrees gives 5 at the default TopCameraShare and a sensitivity of 1.
        const auto way = [&](double share) {
            return SignedAngle(before, Lerp(before, finger, share), Up) * TopCameraShare * mSensitivity;
        };
        const double precise = TopCameraPreciseShare * mPreciseSensitivity;
        yaw = AimHelperLine->Turn(yaw, {mFinger, way, 1, [=](const SceneObject *) { return precise; }});
    }
    Cameras().SetCueCameraOrbitSyncX(yaw);
}
// A finger does so once a turn and drags from then on; a mouse does with every click.
bool V2Cue::PointsTheCue(const Touch &touch) {
    constexpr double stillClick = 0.005; // screen widths
    const auto &input = World().Get<Input>();
    const auto &screen = World().Get<Screen>();
    if (input.Released(MouseButton::Left) && touch.Phase == TouchPhase::Ended)
        return glm::distance(touch.Position, touch.Start) < stillClick * screen.Width();
    // A holding finger returns before the flag is touched, so it does not use up the turn's one
    // pointing touch.
    if (touch.Phase != TouchPhase::Began || IsHolding(touch, screen)) return false;
    return !std::exchange(mFirstTouchMade, true);
}

void V2Cue::NoteAiming() {
    if (!MouseAimEnabled) return;
    if (!HeldTableTouch(World()) && CrossPlatformInput::GetLeftThumbStick() == Vector3(0)) return;
    mAdjustAimDistance = false;
    RequestSync();
}
void V2Cue::EaseElevation() {
    if (!mEnableLowering || mAdjustAimDistance) return;
    const double eased = Lerp(CueOrbiter->FixedLimit(), ElevationOverObstacles(transform().Forward()),
                              World().FrameTime() * LowerSpeed);
    // std::clamp needs DefaultHeightLimit to be no higher than MaxVerticalAngle. An obstacle that
    // asks for more than the maximum gets only the maximum.
    CueOrbiter->SetFixedLimit(std::clamp(eased, DefaultHeightLimit, MaxVerticalAngle));
    V2MouseOrbiter &camera = Cameras().CueCameraOrbiter();
    camera.LeastPitch = CueOrbiter->FixedLimit() - CameraLower;
    camera.LeastSight =
        Lerp(camera.LeastSight, SightOverRail(transform().Forward()), World().FrameTime() * LowerSpeed);
}
// Degrees at which an eye behind the cue sees more than half of the ball over the rail behind it.
double V2Cue::SightOverRail(Vector3 direction) const {
    const auto &table = TableGeometry::Of(Match->TheGameType);
    const Vector3 ball = TheCueBall->transform().Position();
    const double edge = std::max(table.BallRadius, // it may hang in a pocket, beyond the cushions' line
                                 BeyondNose(0, -Normalized(TransformExtensions::Get2DPosition(direction))));
    // The line of sight passes the rail's top and meets the ball an eighth of its radius below the
    // centre. With radius 1, the rail top 1 above the centre and the edge 10 away, that is
    // atan(1.125 / 10), about 6.4 degrees.
    return std::atan2(table.RailTop - ball.y + table.BallRadius / 8, edge) * RadiansToDegrees;
}
// How far the ball lies from a line beside the cushions' noses, that way.
double V2Cue::BeyondNose(double distance, Vector3 way) const {
    const auto &table = TableGeometry::Of(Match->TheGameType);
    const Vector3 ball = TheCueBall->transform().Position();
    // way must be horizontal and of length 1. Each gap divided by way's share in that axis is the
    // distance to that line, and the nearer one counts. From x = 3 on a table 20 long, looking
    // along -x, alongX is 10 + 3 = 13 and the other quotient is infinite. A ball beyond the line
    // gives a negative result.
    const double alongX = table.Length / 2 + distance - std::copysign(1, way.x) * ball.x;
    const double alongZ = table.Width / 2 + distance - std::copysign(1, way.z) * ball.z;
    return std::min(alongX / std::abs(way.x), alongZ / std::abs(way.z));
}
double V2Cue::ElevationOverObstacles(Vector3 direction) const {
    const auto &table = TableGeometry::Of(Match->TheGameType);
    const Vector3 ball = TheCueBall->transform().Position();
    const Vector3 back = -Normalized(TransformExtensions::Get2DPosition(direction));
    const double tip = ball.y + mSpinPosition.y * MarkerLimit + MarkerBottomShift;
    double slope = 0;
    const auto clear = [&](double distance, double height) {
        // The steepest obstacle decides. One 0.5 above the tip and 7 away needs (0.5 + 0.2) / 7 =
        // 0.1, or 5.7 degrees. Balls in front, and the cue ball itself at distance 0, are skipped.
        if (distance > 0) slope = std::max(slope, (height + Clearance - tip) / distance);
    };
    clear(BeyondNose(0, back), table.NoseHeight - Clearance); // the rubber gives way
    clear(BeyondNose(table.CushionWidth, back), table.RailTop);
    for (const auto &other : Match->Balls) {
        const Vector3 way = other->Transform.Position() - ball;
        const double along = dot(way, back),
                     beside = Length(TransformExtensions::Get2DPosition(way) - along * back);
        if (beside < table.BallRadius + Clearance) clear(along, ball.y + table.BallRadius);
    }
    return std::max(DefaultHeightLimit, std::atan(slope) * RadiansToDegrees);
}

// Half power takes the cue 3 units back by default. A positive fraction also holds the elevation
// until the player aims again, so the cue does not tilt during the pull; 0 only puts the cue back
// and sends nothing.
void V2Cue::SetAimDistance(double powerFraction) {
    CueOrbiter->Distance = CueOrbiter->FirstDistance() + MaxDistance * powerFraction;
    mCuePower = powerFraction;
    if (powerFraction <= 0) return;
    RequestSync();
    mAdjustAimDistance = true;
}
void V2Cue::SetAimPosition(Vector2 spinPoint) {
    mSpinPosition = spinPoint;
    CueOrbiter->SetOffset(MarkerLimit * spinPoint + Vector2(0, MarkerBottomShift));
    RequestSync();
}

void V2Cue::Hit(double powerFraction) {
    if (PowerOf(powerFraction) > 0 && mIsCueEnabled) {
        Cameras().InformBallHit(TheCueBall->transform().Position());
        Match->HitCueBall({ForceDirection, Vector3(mSpinPosition, 0), VaryBreak(powerFraction)});
    }
    CueOrbiter->ResetDistance();
}
// A fraction of 0.25 is 0.21 on the curve, so 43.9 units a second, or 54.9 at a full rack of pool.
// A full pull there would give 261 and is cut to 209.
double V2Cue::PowerOf(double powerFraction) const {
    const double power = AnimCurve(powerFraction) * MaxPower;
    return IsPool(Match->TheGameType) && IsRackFull() ? std::min(power * BreakStrength, MaxPower) : power;
}
OrdovaNetwork::HitBallData V2Cue::PlannedShot() const {
    const double power = mReceivedPose ? mReceivedPose->Power : mCuePower;
    const Vector2 spin = mReceivedPose ? mReceivedPose->SpinPos : mSpinPosition;
    return {ForceDirection, Vector3(spin, 0), PowerOf(power > 0 ? power : UsualPower)};
}
bool V2Cue::IsRackFull() const {
    constexpr double settled = 0.01; // units that a ball may have moved meanwhile
    return std::ranges::all_of(Match->Balls, [](const auto &object) {
        const auto &ball = *object->template Find<V2Ball>();
        return ball.ID == 0 || Length(ball.LandingPosition - ball.transform().Position()) < settled;
    });
}
double V2Cue::VaryBreak(double powerFraction) const {
    const double power = PowerOf(powerFraction);
    const bool breaks = !Match->PocketlessGameType() && Match->IsFirstTurn();
    // The threshold looks at the power before the full rack's boost: a curve value of 0.7 gives
    // 146 and stays exact, although PowerOf returns 183 for it in pool.
    if (!breaks || AnimCurve(powerFraction) * MaxPower <= LeastBreakToVary) return power;
    const int sign = Random::Range(0, 2) * 2 - 1;
    const double share = Random::Range(LeastBreakChange, MostBreakChange);
    double varied = power * (1 + sign * share);
    // A change that would pass MaxPower is turned round, not cut off: 209 with a share of 0.1
    // would be 229.9 and becomes 188.1.
    if (varied > MaxPower) varied = power * (1 - sign * share);
    varied = std::clamp(varied, 0., MaxPower);
    Logger::Log(FormatText("Randomizing power on break. Sign={0}   uValue={1}   Oldpower={2}   Newpower={3}",
                           sign, share, power, varied),
                LogLevel::Debug_5);
    return varied;
}

void V2Cue::RequestSync() {
    // One task waits at a time and reads the pose only when it runs, so many requests within one
    // interval cost a single message with the latest pose.
    if (!IsRunning("SendCueSync")) After(SyncUpdateRate, [this] { SendCueSync(); }, "SendCueSync");
}
void V2Cue::SendCueSync() {
    if (!mIsCueEnabled) return;
    const CueSyncData pose{transform().Position(), transform().Rotation(), mCuePower, mSpinPosition};
    if (mLastSentPose && mLastSentPose->IsEqualTo(pose)) return;
    Match->SendCueSync(pose);
    mLastSentPose = pose;
}

void V2Cue::ApplyCueSync(const CueSyncData &pose) {
    // Has to be tested before SetRenderers makes the cue visible. A hidden or striking cue jumps
    // to the pose; a visible one is led there by FollowReceivedPose.
    if (!CueStickModelManager->ShouldRender || mStroke) SetCueTransform(pose.Position, pose.Rotation);
    mStroke.reset();
    SetRenderers(true);
    mReceivedPose = pose;
}
void V2Cue::FollowReceivedPose() {
    if (!mReceivedPose || !TheCueBall) return;
    const double share = World().FrameTime() * SyncLerpSpeed;
    const Vector3 ball = TheCueBall->transform().Position(); // it turns round the ball, not through it
    // Blends the cue's offset from the ball in the cue's own frame: a cue 2 units behind the ball
    // in both poses keeps that distance all through the turn. This uses the old rotation, so it
    // must be worked out before SetRotation, and is then put back with the new one.
    const Vector3 place = Lerp(inverse(transform().Rotation()) * (transform().Position() - ball),
                               inverse(mReceivedPose->Rotation) * (mReceivedPose->Position - ball), share);
    transform().SetRotation(Slerp(transform().Rotation(), mReceivedPose->Rotation, share));
    transform().SetPosition(ball + transform().Rotation() * place);
}

void V2Cue::SetCueTransform(Vector3 position, Quaternion rotation) {
    transform().SetPosition(position);
    transform().SetRotation(rotation);
    Cameras().SetCueCameraOrbitSyncX(ToEuler(rotation).y); // the cue's orbit controller follows it
}

} // namespace UI
} // namespace Ordova
