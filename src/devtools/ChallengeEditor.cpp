/*
 * Stands between the editor's form and the challenge file. Open builds the editor under the
 * match's interface, reads the file and then makes the panel, in that order, since the panel asks
 * for the challenge while it sets itself up. Saving goes the other way: the form's values become a
 * step in a copy of the data, the copy is checked, written and read back. An empty string means
 * success throughout; any other is the reason for the refusal.
 */
#include "devtools/ChallengeEditor.h"
#include "devtools/ChallengeEditorPanel.h"
#include "devtools/ChallengeFile.h"
#include "devtools/TestClientIngame.h"
#include "engine/core/World.h"
#include "foundation/Logger.h"
#include "foundation/ui/VantikPanel.h"
#include "match_ui/IngameUIManager.h"
#include <algorithm>
#include <string>

namespace Ordova {

void ChallengeEditor::Open(Ordova::TestClientIngame &client) {
    auto &editor = client.IngameUIManager->gameObject().Child("ChallengeEditor").Add<ChallengeEditor>();
    editor.TestClientIngame = client;
    // After a failure the object has been destroyed, so nothing more may be done with the editor.
    if (!editor.Initialize()) return;
    editor.LoadChallengeData();
    editor.GenerateChallengeEditorUI();
}

bool ChallengeEditor::Initialize() {
    Engine::Log(Engine::LogKind::Normal, "File Path: " + ChallengeFile::Path().string());
    mIngameUIManager = World().FindComponent<IngameUIManager>();
    if (mIngameUIManager) return true;
    Logger::Log(
        "ChallengeEditor.Initialize: ClientCanvas or IngameUIManager not found. Scene configuration is "
        "invalid. Destroying the challenge editor...");
    gameObject().Destroy();
    return false;
}

void ChallengeEditor::LoadChallengeData() {
    ChallengeData = ChallengeFile::Read();
}

void ChallengeEditor::GenerateChallengeEditorUI() {
    ChallengeEditorPanel = MakePanel<Ordova::ChallengeEditorPanel>(mIngameUIManager->TaskRoot());
    ChallengeEditorPanel->gameObject().SetActive(true);
    ChallengeEditorPanel->Initialize(*mIngameUIManager, *this);
}

const ChallengeItemData *ChallengeEditor::Challenge() const {
    // nullptr stands for both an unreadable file and a file without this challenge.
    return ChallengeData ? ChallengeData->Find(TestClientIngame->ChallengeItemType) : nullptr;
}

std::string ChallengeEditor::SaveStep(UI::ChallengeData &challenges, ChallengeItemType type,
                                      const ChallengePanelSaveData &step) {
    const auto challenge =
        std::ranges::find(challenges.ChallengeItems, int(type), &ChallengeItemData::ChallengeIndex);
    if (challenge == challenges.ChallengeItems.end()) return "the file has no such challenge";
    ChallengeStepData made;
    made.ChallengeIndex = int(type);
    made.StepIndex = step.StepIndex;
    made.TimeLimit = float(step.TimeLimit);
    made.ThreeStarsRequirement = step.ThreeStarsRequirement;
    made.TwoStarsRequirement = step.TwoStarsRequirement;
    made.BallPositions = step.BallPositions;
    made.MaximumAttempts = step.MaxAttempts;
    made.TargetScore = step.TargetScore;
    made.TargetScoreStreak = step.ScoreStreak;

    // All changes go into a copy, so a refused step leaves the caller's data as it was. The
    // iterator belongs to the original and only serves to give the index.
    UI::ChallengeData changed = challenges;
    auto &steps = changed.ChallengeItems[size_t(challenge - challenges.ChallengeItems.begin())].Steps;
    // With three steps, index 1 replaces the second one and index 3 adds a fourth.
    if (step.StepIndex < int(steps.size()))
        steps[size_t(step.StepIndex)] = made;
    else
        steps.push_back(made);
    std::string fault;
    // Writing the data out and reading it again puts the new step through the same checks as a
    // file that is loaded. Only what passes replaces the caller's data.
    if (const auto read = UI::ChallengeData::Read(changed.Write(), &fault)) challenges = *read;
    return fault;
}

std::string ChallengeEditor::SaveChangesToChallengeData(const ChallengePanelSaveData &step) {
    if (!ChallengeData) return "the file can't be read";
    UI::ChallengeData changed = *ChallengeData;
    if (const std::string fault = SaveStep(changed, TestClientIngame->ChallengeItemType, step);
        !fault.empty())
        return fault;
    if (!ChallengeFile::Write(changed)) return "the file can't be written";
    // Makes ChallengeData match what is now in the file; after a failed write it keeps its former
    // state.
    LoadChallengeData();
    return "";
}

} // namespace Ordova
