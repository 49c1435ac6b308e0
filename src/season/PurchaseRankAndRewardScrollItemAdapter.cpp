/*
 * Fills a scrolling list with rewards and keeps one of them chosen. A new list chooses its last
 * entry and scrolls to it, a click chooses another, and both report the reward through Chosen.
 */
#include "season/PurchaseRankAndRewardScrollItemAdapter.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "economy/ItemLook.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void PurchaseRankAndRewardScrollItemAdapter::UpdateItems(std::vector<Reward> rewards) {
    constexpr double seconds = 0.3, middle = 0.5;
    // Has to be compared before the move replaces the old list. Only a longer list after a
    // non-empty one scrolls smoothly; others jump.
    const bool grew = rewards.size() > mRewards.size() && !mRewards.empty();
    mRewards = std::move(rewards);
    const int last = int(mRewards.size()) - 1;
    // Set before the count changes, as rows are drawn from mChosen and mRewards. An empty list
    // gives -1, so none is chosen.
    mChosen = last;
    ChangeItemCountTo(last + 1);
    if (last < 0) return;
    if (grew)
        SmoothScrollTo(last, seconds, middle, middle);
    else
        ScrollTo(last, middle, middle);
    Chosen(mRewards.back());
}

void PurchaseRankAndRewardScrollItemAdapter::Choose(int index) {
    // Skips a negative index, which would reach outside the list, and the entry already chosen.
    if (index < 0 || index == mChosen) return;
    mChosen = index;
    UpdateAllVisibleItems();
    Chosen(mRewards[size_t(index)]);
}

void PurchaseRankAndRewardScrollItemAdapter::OnRowMade(const Views::RankReward &row) {
    row.Root->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row] { Choose(IndexOf(row)); });
}

void PurchaseRankAndRewardScrollItemAdapter::UpdateViewsHolder(const Views::RankReward &row, int index) {
    const Reward &reward = mRewards[size_t(index)];
    row.Root->On = index == mChosen;
    row.Title->SetText(HelperManager::GetItemDescription(reward));
    ItemLook::LightStage(*row.Stage, reward);
    ShowPicture(*row.Picture, HelperManager::GetRewardUrl(reward));
}

} // namespace UI
} // namespace Ordova
