/*
 * Runs the form with which a step is laid out, tried and saved. Initialize connects the buttons,
 * notes the balls and their places, and shows the first step. From then on mStep and mBall say
 * what the buttons act on, the text fields and the two and/or choices hold the numbers, and the
 * table itself holds the layout. Fetching copies a step into form and table, and saving gathers
 * both again and hands them to the ChallengeEditor.
 */
#include "devtools/ChallengeEditorPanel.h"
#include "devtools/TestClientIngame.h"
#include "engine/core/World.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "table/V2Ball.h"
#include <algorithm>
#include <charconv>
#include <optional>
#include <string>

namespace Ordova {
using enum ChallengeScoreRequirementTypeEnum;

// The whole text has to be one number: "12" gives 12, while "", "12a", "1.5", "-3" and a number
// too large for an int give nothing.
static std::optional<int> NumberIn(const Engine::TextField &field) {
    const std::string &text = field.Written();
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size() || number < 0) return std::nullopt;
    return number;
}

void ChallengeEditorPanel::Initialize(IngameUIManager &interface, Ordova::ChallengeEditor &editor) {
    mIngameUIManager = interface;
    mChallengeEditor = editor;
    interface.CountPresses(gameObject());
    const auto onClick = [this](Engine::Button &button, auto action) {
        button.Clicked.Add(Engine::Ref<Engine::Component>(this), action);
    };
    onClick(*View.FetchButton, [this] { OnFetchButtonClicked(); });
    onClick(*View.SaveButton, [this] { OnSaveButtonClicked(); });
    onClick(*View.ResetButton, [this] { ResetTable(); });
    onClick(*View.ToggleVisibilityButton, [this] { OnToggleVisibilityClicked(); });
    onClick(*View.PreviousStep, [this] { SelectStep(mStep - 1); });
    onClick(*View.NextStep, [this] { SelectStep(mStep + 1); });
    onClick(*View.PreviousBall, [this] { SelectBall(mBall - 1); });
    onClick(*View.NextBall, [this] { SelectBall(mBall + 1); });
    View.IsBallThere->Changed.Add(Engine::Ref<Engine::Component>(this),
                                  [this](bool there) { PutBall(there); });
    // Changes the form alone; the choice reaches the file when the step is saved.
    onClick(*View.ThreeStarsAndOr, [this] { mThreeStars = mThreeStars == Or ? And : Or, ShowAndOr(); });
    onClick(*View.TwoStarsAndOr, [this] { mTwoStars = mTwoStars == Or ? And : Or, ShowAndOr(); });
    onClick(*View.TryButton, [this] {
        auto &client = *mChallengeEditor->TestClientIngame;
        // Plays only what could be saved. mStep counts from 0, so the first step is passed on as
        // 1.
        if (OnSaveButtonClicked()) client.PlayChallenge(client.ChallengeItemType, mStep + 1);
    });

    // The places at this moment are what ResetTable goes back to. They must be noted before
    // SelectStep, which resets the table if there are no steps yet.
    for (const auto &object : interface.GameManager->Balls) {
        mBalls.push_back(object->Find<V2Ball>());
        mRawBallPositions[mBalls.back()->ID] = object->Transform.Position();
    }
    // Fields hidden for this game are checked on saving as well, and an empty one would count as
    // invalid.
    for (Engine::TextField *input : Inputs()) input->SetText("0");
    View.ChallengeTypeText->SetText(
        "Challenge: " + std::string(NameOfMember(mChallengeEditor->TestClientIngame->ChallengeItemType)));
    ShowAndOr();
    HideUnusedInputs();
    SelectBall(0);
    SelectStep(0);
    // SelectStep doesn't fill the form, so the first step is fetched here, provided there is one.
    if (StepCount() > 0) OnFetchButtonClicked();
}

// Serves both the filling with zeros and the check before saving. A field that is read on saving
// but isn't listed here would be read without a check.
std::vector<Engine::TextField *> ChallengeEditorPanel::Inputs() const {
    return {View.TimeLimitInput.Get(),
            View.ThreeStarsTimeLeftInput.Get(),
            View.ThreeStarsAttemptCountLeftInput.Get(),
            View.TwoStarsTimeLeftInput.Get(),
            View.TwoStarsAttemptCountLeftInput.Get(),
            View.MaxAttemptInput.Get(),
            View.TargetScoreInput.Get(),
            View.ScoreStreakInput.Get()};
}

// Pocketless games have a streak in place of the attempts, and snooker has a target score besides
// its attempts.
void ChallengeEditorPanel::HideUnusedInputs() {
    const GameType game = mIngameUIManager->GameManager->TheGameType;
    View.MaxAttempt->Object().SetActive(!IsPocketless(game));
    View.TargetScore->Object().SetActive(IsSnooker(game));
    View.ScoreStreak->Object().SetActive(IsPocketless(game));
}

void ChallengeEditorPanel::ShowAndOr() {
    View.ThreeStarsAndOrText->SetText(mThreeStars == Or ? "or" : "and");
    View.TwoStarsAndOrText->SetText(mTwoStars == Or ? "or" : "and");
}

// ---- Which step ----

int ChallengeEditorPanel::StepCount() const {
    const ChallengeItemData *challenge = mChallengeEditor->Challenge();
    return challenge ? int(challenge->Steps.size()) : 0;
}

// One past the last step is allowed and means a new one. With three steps mStep runs from 0 to 3,
// and 3 shows as "New Step(4)".
void ChallengeEditorPanel::SelectStep(int step) {
    mStep = std::clamp(step, 0, StepCount());
    const std::string number = std::to_string(mStep + 1);
    View.ChallengeSteps->SetText(mStep < StepCount() ? "Step " + number : "New Step(" + number + ")");
    SetFetchButtonInteraction();
}
void ChallengeEditorPanel::SetFetchButtonInteraction() {
    View.FetchButton->Object().SetActive(mStep < StepCount());
    // Only a new step clears the table at once. For an existing one the balls and the form stay as
    // they are until Fetch is pressed, so a layout can be carried over to another step.
    if (mStep == StepCount()) ResetTable();
}

// Needs an existing step and doesn't check for it: the button is hidden at a new one, and
// Initialize asks for the count first.
void ChallengeEditorPanel::OnFetchButtonClicked() {
    const ChallengeStepData &step = mChallengeEditor->Challenge()->Steps[size_t(mStep)];
    const auto &three = step.ThreeStarsRequirement, &two = step.TwoStarsRequirement;
    View.MaxAttemptInput->SetText(std::to_string(step.MaximumAttempts));
    View.TargetScoreInput->SetText(std::to_string(step.TargetScore));
    View.ScoreStreakInput->SetText(std::to_string(step.TargetScoreStreak));
    View.TimeLimitInput->SetText(FormatText("{0}", step.TimeLimit));
    View.ThreeStarsTimeLeftInput->SetText(FormatText("{0}", three.LeftoverTime));
    View.TwoStarsTimeLeftInput->SetText(FormatText("{0}", two.LeftoverTime));
    View.ThreeStarsAttemptCountLeftInput->SetText(std::to_string(three.LeftoverAttemptCount));
    View.TwoStarsAttemptCountLeftInput->SetText(std::to_string(two.LeftoverAttemptCount));
    mThreeStars = three.ChallengeScoreRequirementType;
    mTwoStars = two.ChallengeScoreRequirementType;
    ShowAndOr();
    ShowLayout(step.BallPositions);
}

// ---- The table ----

void ChallengeEditorPanel::ResetTable() {
    ShowLayout(mRawBallPositions);
}

// A ball whose ID isn't in the layout goes out, which is how a step says that it isn't used. For
// the others the place is set before Restart, which puts them back into play.
void ChallengeEditorPanel::ShowLayout(const Layout &layout) {
    for (const auto &ball : mBalls) {
        const auto place = layout.find(ball->ID);
        if (place == layout.end()) {
            ball->MakeInactive(BallState::Out);
            continue;
        }
        ball->LandingPosition = place->second;
        ball->Restart();
    }
}

// The counterpart of ShowLayout: balls that are off the table are left out of the map.
ChallengeEditorPanel::Layout ChallengeEditorPanel::GetActiveBallPositions() const {
    Layout layout;
    for (const auto &ball : mBalls)
        if (ball->State() == BallState::OnTable) layout[ball->ID] = ball->NextPlace();
    return layout;
}

void ChallengeEditorPanel::SelectBall(int ball) {
    const int count = int(mBalls.size());
    // Goes round at both ends. With 16 balls, -1 becomes 15 and 16 becomes 0; without adding the
    // count, -1 % 16 would stay -1. There has to be at least one ball.
    mBall = (ball + count) % count;
    View.BallName->SetText(mBalls[size_t(mBall)]->gameObject().Name);
}
void ChallengeEditorPanel::OnFrame() { // it may have been dropped into a pocket
    View.IsBallThere->On = mBalls[size_t(mBall)]->State() == BallState::OnTable;
}

void ChallengeEditorPanel::PutBall(bool onTable) {
    V2Ball &ball = *mBalls[size_t(mBall)];
    if (!onTable) return ball.MakeInactive(BallState::Out);
    // The search starts at x and z of 0 and moves on by one radius along z. 2.2 radii between
    // middles is just over touching distance, so with a single ball at the start the places at 1
    // and 2 radii are still taken and the one at 3 is free.
    Engine::Vector3 place{0, ball.Radius(), 0};
    const auto isTaken = [&](const auto &other) {
        return Engine::Length(other.second - place) < 2.2 * ball.Radius();
    };
    const Layout layout = GetActiveBallPositions();
    while (std::ranges::any_of(layout, isTaken)) place.z += ball.Radius(); // until there is room
    ball.LandingPosition = place;
    ball.Restart();
}

// ---- The form ----

void ChallengeEditorPanel::OnToggleVisibilityClicked() {
    const bool shown = !View.EditorObject->Object().ActiveSelf();
    View.EditorObject->Object().SetActive(shown);
    View.ToggleVisibilityButton->Object().FindBelow<Engine::Text>()->SetText(shown ? "<" : ">");
}

bool ChallengeEditorPanel::IsSetupValidToSave() {
    if (std::ranges::all_of(Inputs(), [](const auto *input) { return NumberIn(*input).has_value(); }))
        return true;
    mIngameUIManager->SetInfoMessage("Invalid Input",
                                     "You must enter non-negative integer in all input fields.", 5);
    return false;
}

// Answers whether the step was saved, which the Try button depends on.
bool ChallengeEditorPanel::OnSaveButtonClicked() {
    if (!IsSetupValidToSave()) return false;
    // May take the value without asking, because the check above has read each of these fields
    // successfully.
    const auto number = [](const Engine::Ref<Engine::TextField> &field) { return *NumberIn(*field); };
    const std::string fault = mChallengeEditor->SaveChangesToChallengeData(
        {.StepIndex = mStep,
         .MaxAttempts = number(View.MaxAttemptInput),
         .TimeLimit = number(View.TimeLimitInput),
         .TargetScore = number(View.TargetScoreInput),
         .ScoreStreak = number(View.ScoreStreakInput),
         .ThreeStarsRequirement = {float(number(View.ThreeStarsTimeLeftInput)),
                                   number(View.ThreeStarsAttemptCountLeftInput), mThreeStars},
         .TwoStarsRequirement = {float(number(View.TwoStarsTimeLeftInput)),
                                 number(View.TwoStarsAttemptCountLeftInput), mTwoStars},
         .BallPositions = GetActiveBallPositions()});
    if (!fault.empty()) {
        mIngameUIManager->SetInfoMessage("Not saved", "This step can't be played: " + fault + ".", 5);
        return false;
    }
    // A new step now counts among the existing ones, so its title turns from "New Step(4)" into
    // "Step 4" and Fetch appears. The message below shows that title and therefore comes after.
    SelectStep(mStep);
    mIngameUIManager->SetInfoMessage("Saved", View.ChallengeSteps->Shown(), 2);
    return true;
}

} // namespace Ordova
