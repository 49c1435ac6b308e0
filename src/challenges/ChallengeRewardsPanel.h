#pragma once
#include "foundation/ui/PopupPanel.h"
#include "protocol/ChallengeProgress.h"
#include "views/ChallengeRewards.h"
#include <optional>

namespace Ordova {
inline namespace UI {
class ChallengeRewardsScrollItemAdapter;

// What the stars of the challenge bring that the steps screen shows.
class ChallengeRewardsPanel : public PopupPanel<Views::ChallengeRewards> {
public:
    void OnCreate() override;
    void ShowPanel() override;
    Engine::Widget *FirstByKeys() const override { return View.Rewards.Get(); }

private:
    OrdovaService::ChallengeItemType ChallengeType() const; // of the steps screen
    void SendGetChallengeRewardsRequest();
    void ShowRewards();

    Engine::Ref<ChallengeRewardsScrollItemAdapter> mRewards;
    std::optional<OrdovaService::ChallengeItemType> mCurrentChallengeType; // whose rewards are known
    OrdovaService::ChallengeRewardResponse mAnswer;
};

} // namespace UI
} // namespace Ordova
