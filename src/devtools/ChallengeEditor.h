#pragma once
#include "challenges/ChallengeData.h"
#include "foundation/VantikBehaviour.h"
#include <map>
#include <optional>
#include <string>

namespace Ordova {
class ChallengeEditorPanel;
class TestClientIngame;
inline namespace UI {
class IngameUIManager;
}

// A step as the form has it.
struct ChallengePanelSaveData {
    int StepIndex = 0; // its place; that of a new one is the number of steps
    int MaxAttempts = 0, TimeLimit = 0, TargetScore = 0, ScoreStreak = 0;
    ChallengeScoreRequirement ThreeStarsRequirement{}, TwoStarsRequirement{};
    std::map<int, Engine::Vector3> BallPositions{};
};

// Edits the steps of a challenge at the table of a practice match, which a developer lays out by dragging
// balls. They are kept in the ChallengeFile. The test client says which challenge it is.
class ChallengeEditor : public VantikBehaviour {
public:
    std::optional<UI::ChallengeData> ChallengeData; // as the file has it; none: it can't be read
    Engine::Ref<Ordova::ChallengeEditorPanel> ChallengeEditorPanel;
    Engine::Ref<Ordova::TestClientIngame> TestClientIngame;

    static void Open(Ordova::TestClientIngame &client); // once the match has started

    bool Initialize(); // false: there is no match, and this is gone
    void LoadChallengeData();
    void GenerateChallengeEditorUI();

    const ChallengeItemData *Challenge() const; // none: the file has no such one, so that it can't be edited
    // Replaces the step at that place, or adds one. Answers with why it can't be played; then nothing is
    // saved.
    std::string SaveChangesToChallengeData(const ChallengePanelSaveData &step);
    static std::string SaveStep(UI::ChallengeData &challenges, ChallengeItemType type,
                                const ChallengePanelSaveData &step);

private:
    Engine::Ref<IngameUIManager> mIngameUIManager;
};

} // namespace Ordova
