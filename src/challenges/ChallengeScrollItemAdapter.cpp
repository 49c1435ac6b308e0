#include "challenges/ChallengeScrollItemAdapter.h"
#include "backend/WebApiConnection.h"
#include "challenges/ChallangeStepsPanel.h"
#include "challenges/StepPicture.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Interface.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "lobby/TopBar.h"
#include "player_ui/ProfileTagPanel.h"
#include "protocol/UserData.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {

// Steps with an even place stand below the line.
static float HeightOf(int step) {
    constexpr float fromLine = 150;
    return step % 2 ? -fromLine : fromLine;
}

void ChallengeScrollItemAdapter::SetUp(ChallangeStepsPanel &panel) {
    mPanel = panel;
    ExplicitNavigation = true; // step by step, though they stand by turns above and below the line
    DefaultUpNavigation = World().FindComponent<TopBar>()->View.Back;
    DefaultDownNavigation = panel.View.Rewards;
    Init();
    mRowLength = List().RowLength;
    const Engine::Ref<Engine::Component> self = this;
    for (const auto &marker : {panel.View.LeftMarker, panel.View.RightMarker})
        marker->Clicked.Add(self, [this] { FocusOnCurrentStep(); });
    World().Get<Engine::Screen>().Changed.Add(self, [this] {
        if (List().Count() > 0) UpdateData();
    });
}

void ChallengeScrollItemAdapter::UpdateData() {
    const Views::ChallengeSteps &view = mPanel->View;
    constexpr double lowestScreen = 864; // units: there the cards are as large as the layout says
    mScale = World().Get<Engine::Screen>().CanvasHeight() / lowestScreen;
    List().RowLength = mRowLength * mScale;
    mCurrentStep = mPanel->Standing().CurrentStep();
    for (const auto &marker : {view.LeftMarker, view.RightMarker})
        marker->Place.Y = float(HeightOf(mCurrentStep) * mScale);
    for (const auto &face : {view.LeftFace, view.RightFace})
        ProfileTagPanel{{}, {}, face, {}}.InitData(*mWebConnection->PlayerData->UserData);
    ChangeItemCountTo(int(mPanel->Challenge().Steps.size()));
    ScrollTo(mCurrentStep, 0.5, 0.5);
}

void ChallengeScrollItemAdapter::FocusOnCurrentStep() {
    constexpr double seconds = 0.5;
    SmoothScrollTo(mCurrentStep, seconds, 0.5, 0.5, [this] {
        if (const Engine::Widget *row = Current())
            World().Get<Engine::Interface>().Select(row->Object().FindBelow<Engine::Button>());
    });
}

void ChallengeScrollItemAdapter::OnFrame() {
    ShowMarkers();
}
void ChallengeScrollItemAdapter::ShowMarkers() {
    const int middle = List().MiddleIndex();
    const bool isSeen = middle < 0 || List().RowOf(mCurrentStep);
    mPanel->View.LeftMarker->Object().SetActive(!isSeen && mCurrentStep < middle);
    mPanel->View.RightMarker->Object().SetActive(!isSeen && mCurrentStep > middle);
}

// ---- One step ----

void ChallengeScrollItemAdapter::OnRowMade(const Views::ChallengeStep &row) {
    row.Step->Browsable = true; // what lies ahead can be looked at
    row.Step->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row] {
        if (const int i = IndexOf(row); i >= 0) mPanel->EnterGameLogic(i);
    });
}

void ChallengeScrollItemAdapter::UpdateViewsHolder(const Views::ChallengeStep &row, int index) {
    const ChallengeStanding standing = mPanel->Standing();
    const ChallengeItemData &challenge = mPanel->Challenge();
    const bool isFinished = standing.IsFinished(index), isLocked = standing.IsLocked(index),
               isCurrent = index == mCurrentStep;
    ShowStep(*row.Table, challenge.Steps[size_t(index)],
             challenge.FixedGameType.value_or(GameType::EightBall), true);
    row.Root->Object().Transform.LocalScale = Engine::Vector3(mScale);
    row.Table->Alpha = isLocked ? 0.65 : 1;
    row.Name->SetText(FormatText(Localization::Localize("ID_StepNumber"), index + 1));
    row.Step->Place.Y = HeightOf(index);
    row.Step->Interactable = !isLocked;
    row.Step->SetLook(Looks::StepNow, isCurrent && !isFinished);
    row.Step->SetLook(Looks::StepDone, isFinished);

    row.Stars->Object().SetActive(isFinished || !isLocked);
    int star = 0;
    for (const auto &child : row.Stars->Object().Children())
        child->Find<Engine::Widget>()->On = star++ < standing.StarsOf(index);
    row.Ticket->Object().SetActive(!isFinished);
    row.TicketText->SetText("x1");
    row.Locked->Object().SetActive(isLocked);
    row.Unlocked->Object().SetActive(!isLocked && !isFinished);
    row.Replay->Object().SetActive(isFinished);

    row.Here->Object().SetActive(isCurrent);
    if (isCurrent) ProfileTagPanel{{}, {}, row.Face, {}}.InitData(*mWebConnection->PlayerData->UserData);

    // Those above the line have the path on both sides of them.
    const bool isUp = index % 2, isLast = index + 1 == int(challenge.Steps.size());
    row.LeftDots->Object().SetActive(isUp);
    row.RightDots->Object().SetActive(isUp && !isLast);
    for (const auto &dot : row.LeftDots->Object().Children())
        dot->Find<Engine::Widget>()->SetLook(Looks::Walked, index <= mCurrentStep);
    for (const auto &dot : row.RightDots->Object().Children())
        dot->Find<Engine::Widget>()->SetLook(Looks::Walked, index < mCurrentStep);
}

} // namespace UI
} // namespace Ordova
