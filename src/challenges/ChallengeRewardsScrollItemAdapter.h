#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/ChallengeProgress.h"
#include "views/ChallengeReward.h"

namespace Ordova {
inline namespace UI {

// The rewards for a challenge's stars, from the first on.
class ChallengeRewardsScrollItemAdapter : public VantikScrollAdapterOf<Views::ChallengeReward> {
public:
    std::function<void(const OrdovaService::ItemDetailData &)> Chosen;

    void ShowItems(std::vector<OrdovaService::ChallengeRewardData> rewards, int starCount);

protected:
    void OnRowMade(const Views::ChallengeReward &row) override;
    void UpdateViewsHolder(const Views::ChallengeReward &row, int index) override;

private:
    std::vector<OrdovaService::ChallengeRewardData> mRewards; // by their stars
    int mStarCount = 0;                                       // that the player has
};

} // namespace UI
} // namespace Ordova
