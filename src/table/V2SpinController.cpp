#include "table/V2SpinController.h"
#include "engine/core/World.h"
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
    const auto drag = [this](SpinBall *ball) {
        return [this, ball](const Pointer &pointer) { Drag(*ball, pointer); };
    };
    SmallBall->Events().Clicked.Add(this, [this](const Pointer &) { Show(); });
    SmallBall->Events().Dragged.Add(this, drag(SmallBall.Get()));
    LargeBall->Events().Down.Add(this, drag(LargeBall.Get()));
    LargeBall->Events().Dragged.Add(this, drag(LargeBall.Get()));
    LargeBall->Events().Up.Add(this, [this](const Pointer &) {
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

void V2SpinController::Drag(SpinBall &ball, const Pointer &pointer) {
    if (!mHasInteraction) return;
    const Vector2 middle(ball.Bounds().Width / 2, ball.Bounds().Height / 2);
    const Vector2 offset = (ball.ToInside(pointer.Position) - middle) * Vector2(1, -1);
    if (&ball == SmallBall.Get())
        MoveSmallDot(offset * (mSmallCircle / 2 / ball.Radius()));
    else
        MoveZoomDot(offset);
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
    if (const auto &pose = mCue->ReceivedPose())
        mSmallDot =
            mix(mSmallDot, pose->SpinPos * SmallDotPerSpin, Clamp01(MirrorSpeed * World().FrameTime()));
    if (!SmallBall) return;
    SmallBall->Dot = mSmallDot * (SmallBall->Radius() * 2 / mSmallCircle);
    SmallBall->Alpha = IsShown() ? 0 : 1; // the large one lies over it
    LargeBall->Dot = mZoomDot;
    LargeBall->Place.Width = LargeBall->Place.Height = mZoomCircle;
}

} // namespace UI
} // namespace Ordova
