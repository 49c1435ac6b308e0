#include "table/V2SpinController.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "foundation/SettingsManager.h"
#include "foundation/ui/SpinBall.h"
#include "table/TableMatch.h"
#include "table/V2Cue.h"

namespace Ordova {
inline namespace UI {
using namespace Engine;

void V2SpinController::Initialize(V2Cue &cue) {
    mCue = cue;
    if (!SmallBall) return;
    SmallBall->Events().Clicked.Add(this, [this](const Pointer &) { Show(); });
    SmallBall->Events().Dragged.Add(this, [this](const Pointer &pointer) {
        if (mHasInteraction) MoveSmallDot(OffsetIn(*SmallBall, pointer.Position));
    });
    LargeBall->Events().Down.Add(this, [this](const Pointer &pointer) {
        mFinger = pointer.Finger;
        FollowFinger();
    });
    LargeBall->Events().Up.Add(this, [this](const Pointer &) {
        FollowFinger();
        mFinger.reset();
        if (mCue->Match->GameSettingsManager().IsAutoCloseSpinActive()) Hide();
    });
    Overlay->Find<Widget>()->Events().Clicked.Add(this, [this](const Pointer &) { Hide(); });
}
void V2SpinController::Show() {
    if (mHasInteraction && Overlay) Overlay->SetActive(true);
}
void V2SpinController::Hide() {
    if (Overlay) Overlay->SetActive(false);
}
bool V2SpinController::IsShown() const {
    return Overlay && Overlay->ActiveSelf();
}

void V2SpinController::UpdateSpinStat(int stat) {
    mSmallCircle = Lerp(SmallCircleMin, SmallCircleMax, stat / 10.);
    mZoomCircle = Lerp(ZoomCircleMin, ZoomCircleMax, stat / 10.);
}
void V2SpinController::SetInteraction(bool interaction) {
    mHasInteraction = interaction;
    if (!interaction) Hide();
}

Vector2 V2SpinController::OffsetIn(const SpinBall &ball, Vector2 pixel) const {
    const Vector2 middle(ball.Bounds().Width / 2, ball.Bounds().Height / 2);
    return (ball.ToInside(pixel) - middle) * Vector2(1, -1);
}
// From its first hair's breadth on, long before a drag begins.
void V2SpinController::FollowFinger() {
    if (!mFinger || !mHasInteraction) return;
    for (const Touch &touch : World().Get<Input>().Touches())
        if (touch.Finger == *mFinger) MoveZoomDot(OffsetIn(*LargeBall, touch.Position));
}
void V2SpinController::MoveZoomDot(Vector2 offset) {
    const double reach = mZoomCircle / 2 - DotMargin, distance = length(offset);
    SetZoomDot(distance > reach ? offset * (reach / distance) : offset);
}
void V2SpinController::SetZoomDot(Vector2 offset) {
    mZoomDot = offset;
    mSmallDot = offset * SmallPerZoom();
    mSpinPosition = Vector3(offset / ZoomDotPerSpin * ImageToCircleRatio, 0);
    mCue->SetAimPosition(mSpinPosition);
}
void V2SpinController::SetDotToCenter() {
    SetZoomDot({0, 0});
    Hide();
}
void V2SpinController::LoadLastSpin() {
    SetZoomDot(Vector2(mLastSpinPosition) * ZoomDotPerSpin / ImageToCircleRatio);
}

void V2SpinController::OnFrame() {
    FollowFinger();
    if (const auto &pose = mCue->ReceivedPose())
        mSmallDot =
            mix(mSmallDot, pose->SpinPos * SmallDotPerSpin, Clamp01(MirrorSpeed * World().FrameTime()));
    if (!SmallBall) return;
    SmallBall->Place.Width = SmallBall->Place.Height = mSmallCircle + 2 * SpinBall::Dish;
    SmallBall->Dot = mSmallDot;
    SmallBall->Alpha = IsShown() ? 0 : 1; // the large one lies over it
    LargeBall->Dot = mZoomDot;
    LargeBall->Place.Width = LargeBall->Place.Height = mZoomCircle;
}

} // namespace UI
} // namespace Ordova
