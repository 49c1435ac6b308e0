#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/RewardData.h"
#include "views/RankReward.h"

namespace Ordova {
inline namespace UI {

// The rewards of some ranks, side by side. One of them is chosen.
class PurchaseRankAndRewardScrollItemAdapter : public VantikScrollAdapterOf<Views::RankReward> {
public:
    using Reward = OrdovaService::ItemDetailData;
    std::function<void(const Reward &)> Chosen; // also for the last one of a new list

    void UpdateItems(std::vector<Reward> rewards); // scrolls to the last one

protected:
    void OnRowMade(const Views::RankReward &row) override;
    void UpdateViewsHolder(const Views::RankReward &row, int index) override;

private:
    void Choose(int index);

    std::vector<Reward> mRewards;
    int mChosen = -1;
};

} // namespace UI
} // namespace Ordova
