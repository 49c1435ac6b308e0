#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "views/ChallengeStep.h"

namespace Ordova {
inline namespace UI {
class ChallangeStepsPanel;

// The path of steps, turn by turn below and above its line. The player's face stands at the step that he
// plays next, and at the edge of the screen while that is out of sight: there it leads back. All of it grows
// with the height of the screen.
class ChallengeScrollItemAdapter : public VantikScrollAdapterOf<Views::ChallengeStep> {
public:
    void SetUp(ChallangeStepsPanel &panel);
    void UpdateData();                                                     // the player may have come further
    Engine::Widget *Current() const { return List().RowOf(mCurrentStep); } // nullptr: out of sight
    void OnFrame() override;

protected:
    void OnRowMade(const Views::ChallengeStep &row) override;
    void UpdateViewsHolder(const Views::ChallengeStep &row, int index) override;

private:
    void ShowMarkers();
    void FocusOnCurrentStep();

    Engine::Ref<ChallangeStepsPanel> mPanel;
    int mCurrentStep = 0;
    double mRowLength = 0, mScale = 1; // of the layout; of all that is in a row
};

} // namespace UI
} // namespace Ordova
