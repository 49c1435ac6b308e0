#include "challenges/ChallengeInfoPopupPanel.h"
#include "challenges/ChallengeData.h"
#include "challenges/StepPicture.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "match_ui/IngameUIManager.h"
#include <utility>

namespace Ordova {
inline namespace UI {

void ChallengeInfoPopupPanel::SetUp(IngameUIManager &interface) {
    Initialize(interface);
    mInterface = interface;
    const Engine::Ref<Engine::Component> self = this;
    View.Start->Clicked.Add(self, [this] {
        mInterface->PlaySound(SoundType::ButtonClick, true);
        HidePanel();
        if (const auto start = std::exchange(mStart, nullptr)) start();
    });
    View.Close->Clicked.Add(self, [this] {
        mInterface->PlaySound(SoundType::ButtonClick, true);
        HidePanel();
    });
}

void ChallengeInfoPopupPanel::ShowInfo(const ChallengeStepData &step, GameType game) {
    FillInfo(step, game);
    Show(false);
}
void ChallengeInfoPopupPanel::AskToStart(const ChallengeStepData &step, GameType game,
                                         std::function<void()> start) {
    mStart = std::move(start);
    FillInfo(step, game);
    Show(true);
}
void ChallengeInfoPopupPanel::Show(bool isBeforeStep) {
    View.Start->Object().SetActive(isBeforeStep);
    View.Close->Object().SetActive(!isBeforeStep);
    DefaultHighlightedButton = isBeforeStep ? View.Start : View.Close;
    ShowPanel();
}
void ChallengeInfoPopupPanel::BackInput() { // there is no way round a step that is about to start but out
    View.Start->Object().ActiveSelf() ? mInterface->ShowQuitMessageBox() : HidePanel();
}

void ChallengeInfoPopupPanel::FillInfo(const ChallengeStepData &step, GameType game) {
    const bool hasShotLimit = step.MaximumAttempts > 0;
    View.Header->SetText(FormatText(Localization::Localize("ID_StepNumber"), step.StepIndex + 1));
    const char *stars = IsSnooker(game) ? "ID_SnookerChallengeDescription"
                        : hasShotLimit  ? "ID_ChallengeWithShotLimit"
                                        : "ID_ChallengeNoShotLimit";
    View.Description->SetText(Say(ChallengeItemData::TextKeyOf(step.ChallengeIndex) + "_Description") + "\n" +
                              Say(stars));
    ShowStep(*View.Table, step, game, false);

    const auto &two = step.TwoStarsRequirement, &three = step.ThreeStarsRequirement;
    View.SecondsOne->SetText("0");
    View.SecondsTwo->SetText(FormatText("{0}", two.LeftoverTime));
    View.SecondsThree->SetText(FormatText("{0}", three.LeftoverTime));
    View.ShotsOne->SetText("0");
    View.ShotsTwo->SetText(std::to_string(two.LeftoverAttemptCount));
    View.ShotsThree->SetText(std::to_string(three.LeftoverAttemptCount));
    for (const auto &text : {View.ShotsTitle, View.ShotsOne, View.ShotsTwo, View.ShotsThree})
        text->Object().SetActive(hasShotLimit);

    View.TargetScoreContainer->Object().SetActive(true);
    View.TargetScoreDescription->SetKey(IsSnooker(game) ? "ID_SnookerChallengeTargetScore"
                                        : IsPool(game)  ? "ID_ChallengeBallsToPot"
                                                        : "ID_ChallengePointsInARow");
    View.TargetScore->SetText(std::to_string(IsSnooker(game) ? step.TargetScore
                                             : IsPool(game)  ? step.BallsToPot()
                                                             : step.TargetScoreStreak));
}

} // namespace UI
} // namespace Ordova
