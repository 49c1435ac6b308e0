#include "table/V2PowerController.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/ui/ColorAnimationController.h"
#include "foundation/ui/PowerMeter.h"
#include "foundation/SettingsManager.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameTutorialManager.h"
#include "match_ui/IngameUIManager.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace Engine;

void V2PowerController::Initialize(IngameUIManager &ingameUIManager) {
    mIngameUIManager = ingameUIManager;
    if (!Bar) return;
    Bar->Events().Down.Add(this, &V2PowerController::OnPointerDown);
    Bar->Events().Up.Add(this, &V2PowerController::OnPointerUp);
    mPanicController = Object().Add<ColorAnimationController>();
    mPanicController->Paint = [bar = Bar](Color color) { bar->Alarm = color.A; };
    mPanicController->FromColor = Transparent;
}
void V2PowerController::SetPanic(bool panic) {
    if (mPanicController) mPanicController->SetColorAnimation(panic);
}

void V2PowerController::SetInteraction(bool interaction) {
    mHasInteraction = interaction;
    if (interaction) return;
    SetPanic(false);
    if (mFinger) mIngameUIManager->SetEnableMouseAim(true);
    mFinger.reset(); // a pull that was under way makes no shot any more
    mKeyHeld = false;
}
void V2PowerController::ResetBar() {
    mFill = 0;
    mEmptying = false;
}
void V2PowerController::SetSyncBlock(bool blockSync) {
    mBlockSync = blockSync;
    if (blockSync) mSyncRequest = false;
}
void V2PowerController::ApplyCuePowerSync(double power) {
    mSyncRequest = !mBlockSync;
    if (!mBlockSync) mPowerSync = power;
}

void V2PowerController::OnFrame() {
    if (mHasInteraction) {
        mSyncRequest = false;
        FollowKey();
        FollowFinger();
        if (mEmptying) mFill = MoveTowards(mFill, 0, EmptyingSpeed * World().FrameTime());
    } else if (mSyncRequest) {
        mFill = Lerp(mFill, mPowerSync, MirrorSpeed * World().FrameTime());
    } else {
        ResetBar();
    }
    if (!Bar) return;
    Bar->Value = mFill;
    Bar->Cap = mCap;
    Bar->ShowsNumber = mIngameUIManager->GameManager->GameSettingsManager().IsPowerBarIndicatorActive();
}

void V2PowerController::OnPointerDown(const Pointer &pointer) {
    if (!mHasInteraction || mFinger) return;
    mFinger = pointer.Finger;
    mPressHeight = pointer.PressPosition.y;
    mKeyHeld = false;
    SetPower(0);
    mIngameUIManager->SetEnableMouseAim(false);
    PowerBarInteracted();
}
void V2PowerController::FollowFinger() {
    if (!mFinger) return;
    const double fullPull = Bar->Length() * World().Get<Screen>().PixelsPerUnit();
    for (const Touch &touch : World().Get<Input>().Touches())
        if (touch.Finger == *mFinger) SetPower((mPressHeight - touch.Position.y) / fullPull);
}
void V2PowerController::OnPointerUp(const Pointer &pointer) {
    if (mFinger != pointer.Finger) return;
    FollowFinger();
    // Only a finger that lifts shoots, not one that the system or a window took away.
    const auto lifted = [&](const Touch &touch) {
        return touch.Finger == pointer.Finger && touch.Phase == TouchPhase::Ended;
    };
    if (!std::ranges::any_of(World().Get<Input>().Touches(), lifted)) SetPower(0);
    Release();
}

void V2PowerController::FollowKey() {
    if (CrossPlatformInput::GetPowerInputDown() && !mFinger && !KeysTaken) {
        mKeyHeld = true;
        SetPower(0);
        PowerBarInteracted();
    }
    if (!mKeyHeld) return;
    if (CrossPlatformInput::GetPowerInput())
        SetPower(mFill + CueLerpSpeed * World().FrameTime());
    else
        Release();
}

void V2PowerController::SetPower(double power) {
    mEmptying = false;
    mFill = std::clamp(power, 0., mCap);
    mIngameUIManager->SetCueDistance(mFill);
}
void V2PowerController::Release() {
    mFinger.reset();
    mKeyHeld = false;
    mEmptying = true;
    mIngameUIManager->SetEnableMouseAim(true);
    if (mFill > LeastPower) {
        if (mIngameUIManager->IngameTutorialManager) mIngameUIManager->IngameTutorialManager->OnHitTheBall();
        mIngameUIManager->CueHit(mFill);
    }
    mIngameUIManager->SetCueDistance(0);
}

} // namespace UI
} // namespace Ordova
