#pragma once
#include "devtools/ChallengeEditor.h"
#include "match/Forward.h"
#include "views/ChallengeEditor.h"
#include <map>
#include <vector>

namespace Ordova {

// The form of the ChallengeEditor, and the layout on the table beside it.
class ChallengeEditorPanel : public VantikBehaviour {
public:
    using Layout = std::map<int, Engine::Vector3>; // by V2Ball::ID

    Views::ChallengeEditor View;

    void Initialize(IngameUIManager &interface, Ordova::ChallengeEditor &editor);

    void SelectStep(int step);  // the one after the last is a new one
    void SelectBall(int ball);  // by its place on the table's list
    void PutBall(bool onTable); // that one: in the middle, or out of play
    void OnFetchButtonClicked();
    void OnFrame() override;
    void ResetTable();
    void OnToggleVisibilityClicked();
    bool OnSaveButtonClicked(); // false: it can't be saved, and the player reads why
    bool IsSetupValidToSave();
    Layout GetActiveBallPositions() const;

private:
    std::vector<Engine::TextField *> Inputs() const;
    void HideUnusedInputs();
    void ShowAndOr();
    void ShowLayout(const Layout &layout);
    void SetFetchButtonInteraction();
    int StepCount() const;

    Engine::Ref<IngameUIManager> mIngameUIManager;
    Engine::Ref<Ordova::ChallengeEditor> mChallengeEditor;
    std::vector<Engine::Ref<V2Ball>> mBalls;
    Layout mRawBallPositions; // of the table's own balls
    int mStep = 0, mBall = 0;
    ChallengeScoreRequirementTypeEnum mThreeStars{}, mTwoStars{};
};

} // namespace Ordova
