#pragma once
#include "foundation/MatchKinds.h"
#include "foundation/ui/GuiPanel.h"
#include "match/Forward.h"
#include "views/ChallengeInfo.h"

namespace Ordova {
inline namespace UI {
struct ChallengeStepData;

// What a step asks for, and what brings how many stars. Before a step it holds the button that starts it;
// during it the table can be looked at again.
class ChallengeInfoPopupPanel : public GuiPanel {
public:
    Views::ChallengeInfo View;

    void SetUp(IngameUIManager &interface);
    void ShowInfo(const ChallengeStepData &step, GameType game);
    void AskToStart(const ChallengeStepData &step, GameType game, std::function<void()> start);
    void BackInput() override;

private:
    void FillInfo(const ChallengeStepData &step, GameType game);
    void Show(bool isBeforeStep);

    Engine::Ref<IngameUIManager> mInterface;
    std::function<void()> mStart;
};

} // namespace UI
} // namespace Ordova
