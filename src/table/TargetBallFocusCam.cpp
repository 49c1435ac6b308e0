#include "table/TargetBallFocusCam.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/platform/Screen.h"
#include "foundation/Extensions.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameTutorialManager.h"
#include "table/CameraLayers.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableGeometry.h"
#include "table/TableLayers.h"
#include "table/V2AimHelper.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include "table/V2MouseOrbiter.h"

namespace Ordova::inline UI {
using namespace Engine;
using State = TargetBallFocusCamState;

namespace {
// Views over the corner pockets 1, 3, 4 and 6, for a table of this half length; smaller ones are seen from
// nearer.
constexpr double ViewedHalfLength = 1.78;
struct CornerView {
    int Pocket;
    Vector3 Position, EulerAngles;
};
const CornerView CornerViews[] = {{1, {-3.75, 1, -1.4}, {11.5, 67, 0}},
                                  {3, {2.7, 1, -2.7}, {11, -36, 0}},
                                  {4, {3.3, 1, 1.8}, {17, -121, 0}},
                                  {6, {-3.5, 1, 2.2}, {10.3, 126, 0}}};
} // namespace

V2AimHelper &TargetBallFocusCam::Aim() const {
    return *GameManager->Cue->AimHelperLine;
}
V2MouseOrbiter &TargetBallFocusCam::CueOrbiter() const {
    return GameManager->GameCameraManager->CueCameraOrbiter();
}
bool TargetBallFocusCam::HasBall() const {
    return mFocusBall != V2AimHelper::NoBall;
}
bool TargetBallFocusCam::IgnoresTurning() const {
    const ControlLesson &lesson = IngameTutorialManager::LessonOf(GameManager.Get());
    return mState == State::SmoothTransition || lesson.IsFocusCameraTutorialPlaying ||
           lesson.IsPowerBarTutorialPlaying;
}

void TargetBallFocusCam::Initialize() {
    if (GameManager->WebConnection && !GameManager->WebConnection->IsTutorialFinished) DeltaYUpperLimit = 30;
    if (IsSnooker(GameManager->TheGameType)) MaxCameraHeightForward = 2;
    mInitialized = true;
}
void TargetBallFocusCam::ResetCamera() {
    const double watched = World().Time() - mShotTime - StrokeSeconds;
    mIsLeaving = mState == State::ViewTable && camera()->Enabled() && watched < LeastWatchSeconds;
    if (mIsLeaving) return;
    mState = State::Idle;
    mDeltaY = 0;
    camera()->FieldOfView = OriginalFOV;
    SetLayerVisible(*camera(), TableLayers::Decoration, true);
    CueOrbiter().DistanceFollow = true;
    CueOrbiter().FocusMultiplier = MinFocusMultiplier;
}

void TargetBallFocusCam::OnFrame() {
    if (!mInitialized || !camera()->Enabled()) return;
    if (mState == State::ViewTable) {
        if (mIsLeaving) ResetCamera();
        return;
    }
    if (mState != State::CueBallHit) return Drag();
    if (World().Time() < mShotTime + StrokeSeconds) return;
    mState = State::ViewTable;
    SetLayerVisible(*camera(), TableLayers::Decoration, false);
}

void TargetBallFocusCam::Drag() {
    const Touch *touch = HeldTableTouch(World());
    mFinger.Follow(World(), touch);
    if (!touch || !GameManager->GameCameraManager->CursorLock) return;
    const ControlLesson &lesson = IngameTutorialManager::LessonOf(GameManager.Get());
    const bool locked = (lesson.IsCameraTutorialPlaying || lesson.IsPowerBarTutorialPlaying) &&
                        lesson.LockCameraYAxisSnookerTutorial;
    if (touch->Phase == TouchPhase::Moved && !locked && mFinger.GoesUpright())
        mDeltaY -= MobileInputMultiplier * touch->Delta.y / World().Get<Screen>().Height();
    mDeltaY = std::clamp(mDeltaY, DeltaYLowerLimit, DeltaYUpperLimit);

    if (mState == State::SmoothTransition && mDeltaY >= 0) return;
    if (mDeltaY > 0 && !HasBall()) mDeltaY = 0;
    mState = mDeltaY < 0 ? State::DraggingForward : mDeltaY > 0 ? State::DraggingBack : State::Idle;
}

void TargetBallFocusCam::OnAfterFrame() {
    if (!mInitialized || !camera()->Enabled()) return;
    const Vector3 before = std::exchange(mFocusBall, Aim().TargetBallRenderedPosition);
    if (mFocusBall != before && mState == State::DraggingBack) {
        mState = State::SmoothTransition;
        mBlendFrom = Here();
        mBlendStart = World().Time();
    }
    const double share = mDeltaY < 0 ? mDeltaY / DeltaYLowerLimit : mDeltaY / DeltaYUpperLimit;
    CueOrbiter().FocusMultiplier = Lerp(MinFocusMultiplier, MaxFocusMultiplier, mDeltaY > 0 ? share : 0);
    const auto pulledIn = [&] { return Blend(BehindCue(), BehindTargetBall(), share); };
    switch (mState) {
    case State::Idle: return Show(BehindCue());
    case State::DraggingBack: return Show(pulledIn());
    case State::DraggingForward: return Show(Blend(BehindCue(), FromAbove(), share));
    case State::CueBallHit: return;
    case State::ViewTable: return Show(mAfterShot);
    case State::SmoothTransition: break;
    }
    const double blended = (World().Time() - mBlendStart) * SmoothTransitionSpeedMultiplier;
    Show(Blend(mBlendFrom, HasBall() ? pulledIn() : BehindCue(), glm::smoothstep(0., 1., blended)));
    if (blended < 1) return;
    if (HasBall())
        mState = State::DraggingBack;
    else
        ResetCamera();
}

TargetBallFocusCam::View TargetBallFocusCam::Blend(const View &from, const View &to, double share) {
    return {Lerp(from.Position, to.Position, share), Slerp(from.Rotation, to.Rotation, share),
            Lerp(from.Fov, to.Fov, share)};
}
TargetBallFocusCam::View TargetBallFocusCam::Here() const {
    return {transform().Position(), transform().Rotation(), camera()->FieldOfView};
}
void TargetBallFocusCam::Show(const View &view) {
    transform().SetPosition(view.Position);
    transform().SetRotation(view.Rotation);
    camera()->FieldOfView = view.Fov;
}

TargetBallFocusCam::View TargetBallFocusCam::BehindCue() const {
    const Transform &cue = CueCamera->Object().Transform;
    return {cue.Position(), cue.Rotation(), OriginalFOV};
}
TargetBallFocusCam::View TargetBallFocusCam::BehindTargetBall() const {
    const Vector3 cueBall = GameManager->Cue->TheCueBall->SyncRendererObject().GetUpdatedPosition();
    const double far =
        InverseLerp(TargetBallDistanceLowerLimit, TargetBallDistanceUpperLimit, Length(mFocusBall - cueBall));
    const double back = Lerp(DistanceToTargetBallBackMin, DistanceToTargetBallBackMax, far);
    const Vector3 path = Normalized(TransformExtensions::Get2DPosition(Aim().AimHelperDirection));
    Vector3 position = mFocusBall - back * path;
    position.y = Lerp(CameraHeightBackMin, CameraHeightBackMax, far);
    return {position, LookRotation(mFocusBall + Vector3(0, FocusPointHeightOffset, 0) - position),
            DragBackTargetFOV};
}
TargetBallFocusCam::View TargetBallFocusCam::FromAbove() const {
    const Transform &cue = CueCamera->Object().Transform;
    const Vector3 ahead = Normalized(TransformExtensions::Get2DPosition(cue.Forward()));
    Vector3 position = cue.Position() - TargetPosOffsetMagnitudeForward * ahead;
    position.y = MaxCameraHeightForward;
    return {position, FromEuler(cue.EulerAngles() + Vector3(DragForwardDownTilt, 0, 0)),
            DragForwardTargetFOV};
}

void TargetBallFocusCam::InformBallHit() {
    const Transform &tournament = TournamentCam->Object().Transform;
    mAfterShot =
        AtPocket().value_or(View{tournament.Position(), tournament.Rotation(), TournamentCam->FieldOfView});
    mState = State::CueBallHit;
    mShotTime = World().Time();
    mIsLeaving = false;
}

std::optional<TargetBallFocusCam::View> TargetBallFocusCam::AtPocket() const {
    if (!Aim().TargetBall || GameManager->PocketlessGameType()) return std::nullopt;
    const auto &table = TableGeometry::Of(GameManager->TheGameType);
    const Vector3 ball = Aim().TargetBall->Transform.Position();
    const Vector3 path = Normalized(TransformExtensions::Get2DPosition(Aim().AimHelperDirection));
    const auto way = table.PocketAhead(ball, path);
    const uint32_t balls = PhysicsScene::Layer(TableLayers::Balls);
    if (!way || !World().Get<PhysicsScene>().RayCast(ball, path, way->Distance, balls).empty())
        return std::nullopt;
    const TableGeometry::Pocket &pocket = way->To;

    for (const CornerView &view : CornerViews)
        if (view.Pocket == pocket.Number) {
            const double scale = table.Length / 2 * table.RenderScale / ViewedHalfLength;
            return View{view.Position * scale, FromEuler(view.EulerAngles), OriginalFOV};
        }
    Vector3 position = pocket.Centre * table.RenderScale + CameraToPocketDistance * path;
    position.y = BehindPocketCameraHeight;
    return View{position, LookRotation(Aim().TargetBallRenderedPosition - position), OriginalFOV};
}

} // namespace Ordova::inline UI
