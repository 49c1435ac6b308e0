/*
 * Shows the current tutorial step over the lobby, frame by frame. OnFrame first lets the manager
 * follow the panel in front, then asks it for the step and shows either the welcome view, the step
 * view or neither. For a shown step it finds the control to lift, lights it, blocks touches around
 * it and points the hand at it. The buttons only pass on to the TutorialManager, which holds the
 * progress, so this panel keeps little more than the step it loaded last and the time it did so.
 */
#include "challenges/tutorial/TutorialPanel.h"
#include "challenges/tutorial/TutorialManager.h"
#include "economy/RookiePackPanel.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/ListView.h"
#include "lobby/FindingOpponentPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/Matchmaking.h"
#include "lobby/PlayPanel.h"
#include <algorithm>
#include <cmath>

namespace Ordova {
inline namespace UI {
using Engine::Rect;
using Engine::Vector2;

void TutorialPanel::Make(LobbyManager &lobby) {
    const Views::Tutorial view(lobby.gameObject());
    const Views::TutorialWelcome welcome(lobby.gameObject(), false);
    lobby.gameObject().Add<TutorialPanel>([&](TutorialPanel &panel) {
        panel.View = view;
        panel.Welcome = welcome;
        panel.mLobby = lobby;
    });
}
TutorialManager &TutorialPanel::Manager() const {
    return World().Get<TutorialManager>();
}

void TutorialPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    // The inner lambda outlives OnCreate, so it holds a copy of action and no reference to it. One
    // handler thus serves both views' buttons.
    const auto bind = [&](Engine::Button &button, void (TutorialManager::*action)()) {
        button.Clicked.Add(self, [this, action] {
            mLobby->PlaySound(SoundType::ButtonClick, true);
            (Manager().*action)();
        });
    };
    bind(*View.Next, &TutorialManager::NextStep);
    bind(*View.Skip, &TutorialManager::SkipTutorial);
    bind(*View.SkipAll, &TutorialManager::SkipAllTutorials);
    bind(*Welcome.Start, &TutorialManager::NextStep);
    bind(*Welcome.Skip, &TutorialManager::SkipTutorial);
    Welcome.Picture->SetFile("first-shot.jpg");
    View.Root->Object().SetActive(false);
    View.HelperHand->BlocksTouches = false;
    Manager().EnterLobby();
    // Both conditions are needed: outside step 4 of module 2 the answer is false however long the
    // search has run.
    World().Get<Matchmaking>().EndsWaiting = [this] { // his first opponent comes soon
        const auto *search = mLobby->Find<FindingOpponentPanel>();
        return Manager().IsTutorialActive(2, 4) && search->IsTimerReached(Manager().MatchFindingWaitTime());
    };
}

void TutorialPanel::OnFrame() {
    // Comes before the step is read, so that a step changed by it is drawn in this same frame.
    Follow();
    const VantikPanel *front = mLobby->CurrentPanel();
    const TutorialStep *step = Manager().CurrentTutorialStep();
    // A step is hidden while panels move or load, as its control has no settled place then, and
    // also when another screen is in front or it has no text.
    const bool isShown = step && front && front->IsActive && !mLobby->IsShowHideAnimationActive() &&
                         !mLobby->IsLoading() && step->Screen == front->PanelType &&
                         !step->InformationTextKey.empty();
    const bool isWelcome = isShown && Manager().IsTutorialActive(1, 1);
    Manager().IsShown = isShown;
    Welcome.Root->Object().SetActive(isWelcome);
    View.Root->Object().SetActive(isShown && !isWelcome);
    if (!isShown || isWelcome) {
        // Forgetting the step makes it load anew when it comes back, with its text set again and
        // the hand's swing starting over.
        mStep = nullptr;
        return;
    }
    if (std::exchange(mStep, step) != step) Load(*step);
    const Engine::Widget *control = FindControl(*step);
    Light(control);
    View.Next->Object().SetActive(step->IsNextButtonEnable || !control); // nobody gets stuck
}

void TutorialPanel::Follow() {
    const VantikPanel *front = mLobby->CurrentPanel();
    if (!front || !front->IsActive || mLobby->IsShowHideAnimationActive() || mLobby->IsLoading()) return;
    // A PlayPanel that isn't ranked doesn't move the tutorial on.
    const auto *play = dynamic_cast<const PlayPanel *>(front);
    if (play && !play->IsRanked()) return;
    // The rookie pack takes precedence on the main screen: the manager isn't told of that screen
    // in a frame that opens the pack.
    if (front->PanelType != PanelType::Main || !Manager().WantsRookiePack())
        return Manager().Follow(front->PanelType);
    RookiePackPanel::IsNeedToSee = false;
    mLobby->Open<RookiePackPanel>();
}

// ---- One step ----

void TutorialPanel::Load(const TutorialStep &step) {
    // PointAt measures its swing from here, so the hand starts from the middle of its movement.
    mSince = World().RealTime();
    const bool isLost = Manager().IsTutorialActive(2, 5) && !Manager().IsWonLastMatch;
    View.InformationText->SetKey(isLost ? "ID_TutorialModule2Step5b" : step.InformationTextKey);
    World().Get<Engine::Interface>().FirstByKeys = View.Next;
}

// For a list the first row stands in for the whole. A control that is missing, inactive or can't
// be pressed gives nullptr, upon which OnFrame shows the Next button. CurrentPanel is used
// unchecked, as OnFrame only gets here with a panel in front.
Engine::Widget *TutorialPanel::FindControl(const TutorialStep &step) const {
    Engine::SceneObject *object =
        step.Highlight.empty() ? nullptr : mLobby->CurrentPanel()->gameObject().FindObject(step.Highlight);
    auto *control = object ? object->Find<Engine::Widget>() : nullptr;
    if (auto *list = dynamic_cast<Engine::ListView *>(control)) control = list->RowOf(0);
    return control && control->Object().Active() && control->Interactable ? control : nullptr;
}

// The screen's y grows upwards and the background's downwards, so the upper left corner is taken
// from Y + Height and the lower right one from Y. Swapping them would give a negative height.
Rect TutorialPanel::PlaceOf(const Engine::Widget &control) const {
    const Rect on = control.ScreenRect();
    const Vector2 from = View.Background->ToInside({on.X, on.Y + on.Height}),
                  to = View.Background->ToInside({on.X + on.Width, on.Y});
    return {from.x, from.y, to.x - from.x, to.y - from.y};
}

void TutorialPanel::Light(const Engine::Widget *control) {
    const double width = View.Background->Bounds().Width, height = View.Background->Bounds().Height;
    View.HelperHand->Object().SetActive(control);
    View.Background->Lit.reset();
    // An empty strip at the lower edge: Above then covers the full height and the other three
    // blockers get no area, so that no touch passes to the screen below.
    Rect lit{0, height, 0, 0}; // none
    if (control) {
        View.Background->Lit = lit = PlaceOf(*control);
        View.Background->Radius = control->Style().Radius.value_or(24);
        // The lit area may be a whole row, but the finger should touch the part that can be
        // pressed: the control itself if it is one, else one below it, else the middle of the
        // area.
        const auto *first = control->Object().Find<Engine::Selectable>(); // of several that may be pressed
        if (!first) first = control->Object().FindBelow<Engine::Selectable>();
        PointAt(first ? PlaceOf(*first) : lit);
    }
    // A control that reaches past the background's edge would give a blocker a negative size; it
    // becomes 0 instead.
    const auto place = [](Engine::Widget &blocker, const Rect &on) {
        blocker.Place.X = float(on.X);
        blocker.Place.Y = float(on.Y);
        blocker.Place.Width = float(std::max(0., on.Width));
        blocker.Place.Height = float(std::max(0., on.Height));
    };
    // The four blockers frame the lit place without overlapping. On 1000 by 600 with the place at
    // 400, 200 and 100 by 50 in size, Above is 200 high, Below starts at 250 and is 350 high,
    // Before is 400 wide and Behind 500, both 50 high.
    place(*View.Above, {0, 0, width, lit.Y});
    place(*View.Below, {0, lit.Bottom(), width, height - lit.Bottom()});
    place(*View.Before, {0, lit.Y, lit.X, lit.Height});
    place(*View.Behind, {lit.Right(), lit.Y, width - lit.Right(), lit.Height});
}

// From the left, if there is room for the hand; else from below, on its middle.
void TutorialPanel::PointAt(const Rect &place) {
    constexpr double room = 230, inside = 30, sideways = 80, beat = 1.1; // units, degrees, seconds
    const bool isFromLeft = place.X > room;
    const double turn = (isFromLeft ? sideways : 0) * Engine::DegreesToRadians;
    const Vector2 tip(-17, -81); // of the finger, from the hand's middle
    // Turns the fingertip's offset along with the hand. At 80 degrees (-17, -81) becomes about
    // (77, -31), so the hand's middle lies 77 units to the left of the point it shows.
    const Vector2 turned(tip.x * std::cos(turn) - tip.y * std::sin(turn),
                         tip.x * std::sin(turn) + tip.y * std::cos(turn));
    const double swing = 14 * std::sin((World().RealTime() - mSince) * 2 * Engine::Pi / beat);
    const Vector2 on = isFromLeft ? Vector2(place.X + inside + swing, place.Y + place.Height / 2)
                                  : Vector2(place.X + place.Width / 2, place.Y + place.Height * 0.6 + swing);
    const Vector2 middle = on - turned;
    // Place is the upper left corner, hence half the size is taken off the middle.
    View.HelperHand->Place.X = float(middle.x - View.HelperHand->Bounds().Width / 2);
    View.HelperHand->Place.Y = float(middle.y - View.HelperHand->Bounds().Height / 2);
    // Has to be the same angle as in the offset above, or the finger misses its point.
    View.HelperHand->Object().Transform.LocalRotation =
        Engine::AngleAxis(isFromLeft ? sideways : 0, {0, 0, -1});
}

} // namespace UI
} // namespace Ordova
