#pragma once
#include "backend/contracts/ChallengeProgress.h"
#include "foundation/ui/VantikPanel.h"
#include "views/ChallengeRewards.h"
#include <optional>

namespace Ordova {
inline namespace UI {
class ChallengeRewardsScrollItemAdapter;

// What the stars of the challenge bring that the steps screen shows.
class ChallengeRewardsPanel : public VantikPanel {
public:
    Views::ChallengeRewards View;

    void OnCreate() override;
    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void ShowPanel() override;

private:
    void SendGetChallengeRewardsRequest();
    void ShowRewards();

    Engine::Ref<ChallengeRewardsScrollItemAdapter> mRewards;
    std::optional<OrdovaService::ChallengeItemType> mCurrentChallengeType; // whose rewards are known
    OrdovaService::ChallengeRewardResponse mAnswer;
};

} // namespace UI
} // namespace Ordova
