#include "match_ui/IngameHUD.h"
#include "engine/core/World.h"
#include "engine/ui/Icon.h"
#include "foundation/SettingsManager.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameMenu.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/V2ChatController.h"
#include "table/V2CameraManager.h"
#include "table/V2CameraUIManager.h"
#include "table/V2CueBall.h"
#include "table/V2PowerController.h"
#include "table/V2SpinController.h"
#include "views/Looks.h"
#include <utility>

namespace Ordova {
inline namespace UI {

void IngameHUD::Initialize(IngameUIManager &interface) {
    mInterface = interface;
    interface.PowerController->Bar = View.Power;
    interface.SpinController->SmallBall = View.Spin;
    interface.CameraUIMgr->Button = View.Camera;

    const auto onClick = [this](Engine::Button &button, auto action) {
        button.Clicked.Add(Engine::Ref<Engine::Component>(this), [this, action] {
            mInterface->PlaySound(SoundType::ButtonClick, true);
            action();
        });
    };
    onClick(*View.Menu, [this] { mInterface->Menu->ShowPanel(); });
    onClick(*View.Chat, [this] { mInterface->Chat->ShowPanel(); });
    onClick(*View.Precise, [this] { View.Precise->On = !View.Precise->On; });
    onClick(*View.Skip, [this] { mInterface->GameManager->SendSkipTurn(); });
    onClick(*View.Concede, [this] { mInterface->AskToConcede(); });
    onClick(*View.Trace, [this] {
        SettingsManager &settings = mInterface->GameManager->GameSettingsManager();
        settings.ApplyBallTraceSetActive(View.Trace->On = !View.Trace->On);
    });
    View.Menu->Interactable = false; // until the room stands
    View.Hands->Alpha = 0;
}

void IngameHUD::ShowBallTraceButton() {
    View.Trace->Object().SetActive(true);
    View.Trace->On = mInterface->GameManager->IsBallTraceShown();
}

void IngameHUD::SetSkipOffer(bool shown) {
    View.Skip->Object().SetActive(shown);
}
void IngameHUD::SetConcedeOffer(bool shown) {
    View.Concede->Object().SetActive(shown);
}
void IngameHUD::EndPreciseAim() {
    View.Precise->On = false;
}

// ---- What the thumbs reach ----

IngameHUD::Hands IngameHUD::Wanted() const {
    if (mInterface->HasInteraction()) return Hands::Aim;
    const V2VantikGameManager &match = *mInterface->GameManager;
    const bool otherAims = match.IsGameStarted && !match.IsGameOver && match.AreBallsResting &&
                           !match.GamePlayerManager->IsSomebodyHereToPlay() &&
                           match.WhiteBall->BallState() == BallState::OnTable;
    return otherAims ? Hands::Watch : Hands::Nothing;
}

void IngameHUD::OnFrame() {
    constexpr double fadeSeconds = 0.2;
    mInterface->GameManager->WantsPreciseAim = View.Precise->On;
    const Hands wanted = Wanted();
    Engine::Widget &hands = *View.Hands;
    const bool shown = wanted == mHands && wanted != Hands::Nothing; // what was there leaves first
    hands.Alpha = Engine::MoveTowards(hands.Alpha, shown ? 1 : 0, World().FrameTime() / fadeSeconds);
    hands.BlocksTouches = shown;
    if (wanted != mHands && hands.Alpha == 0) ShowHands(wanted);
    GrowSpinBall();
    ExplainPowerLimit();
    ShowCameraIcon();
}

// Beside the mark that the player pulls past.
void IngameHUD::ExplainPowerLimit() {
    const V2PowerController &power = *mInterface->PowerController;
    Engine::Widget &words = *View.BetterCue;
    words.Object().SetActive(power.WantsMore());
    const double above = View.Power->Bounds().Height - View.Power->HeightOf(power.Cap());
    words.Place.Y = float(View.Power->Place.Y + above - words.Bounds().Height / 2);
}

// The large ball comes out of the small one, and lies over it and its neighbour.
void IngameHUD::GrowSpinBall() {
    constexpr double seconds = 0.18, smallest = 0.3;
    const V2SpinController &spin = *mInterface->SpinController;
    const bool large = spin.Overlay->ActiveSelf(), hidden = large || mIsLeftCovered;
    for (const Engine::Ref<Engine::Widget> &covered :
         {Engine::Ref<Engine::Widget>(View.Spin), Engine::Ref<Engine::Widget>(View.Precise)}) {
        covered->Alpha = hidden ? 0 : 1;
        covered->BlocksTouches = !hidden;
    }
    mLarge = large ? Engine::MoveTowards(mLarge, 1, World().FrameTime() / seconds) : 0;
    const double left = (1 - mLarge) * (1 - mLarge), // of the way
        apart = (spin.LargeBall->Place.Width.value_or(0) - View.Spin->Parent()->Bounds().Width) / 2;
    spin.LargeBall->BlocksTouches = mLarge == 1; // a double tap on the small one moves no dot
    Engine::Transform &place = spin.LargeBall->Object().Transform;
    place.LocalScale = Engine::Vector3(1 - left * (1 - smallest));
    place.LocalPosition = Engine::Vector3(-apart * left, -apart * left, 0); // both stand in the corner
}

void IngameHUD::ShowHands(Hands hands) {
    constexpr float fullHeight = 540, mirrorHeight = 320;
    mHands = hands;
    const bool watches = hands == Hands::Watch;
    View.Power->SetLook(Looks::Mirror, watches);
    View.Power->Place.Height = watches ? mirrorHeight : fullHeight;
    View.Spin->SetLook(Looks::Still, watches);
    const bool learns = mInterface->GameManager->IsTutorial; // one thing after the other
    View.Spin->Object().SetActive(!learns);
    View.Precise->Object().SetActive(!watches && !learns);
}

// The button shows where it leads. There is none while the match needs a certain view.
void IngameHUD::ShowCameraIcon() {
    const V2CameraManager &cameras = *mInterface->GameManager->GameCameraManager;
    const V2CamManagerState state = cameras.ManagerState();
    const bool watches = state == V2CamManagerState::Spectate;
    View.Camera->Object().SetActive(mInterface->CameraUIMgr->HasInteraction() &&
                                    (watches || state == V2CamManagerState::Aim));
    const std::string icon = watches                                               ? "video"
                             : cameras.CurrentCameraType() == V2CameraType::TopCam ? "view-cue"
                                                                                   : "view-top";
    if (icon == mCameraIcon) return;
    mCameraIcon = icon;
    View.Camera->Object().FindBelow<Engine::Icon>()->SetSign(icon);
}

} // namespace UI
} // namespace Ordova
