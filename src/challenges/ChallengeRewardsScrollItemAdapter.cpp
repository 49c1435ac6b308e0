#include "challenges/ChallengeRewardsScrollItemAdapter.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "economy/ItemLook.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "player_ui/Money.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void ChallengeRewardsScrollItemAdapter::ShowItems(std::vector<ChallengeRewardData> rewards, int starCount) {
    mRewards = std::move(rewards);
    mStarCount = starCount;
    ChangeItemCountTo(int(mRewards.size()));
    const auto next = std::ranges::find_if(
        mRewards, [=](const ChallengeRewardData &reward) { return reward.RequiredStarCount > starCount; });
    ScrollTo(int(next - mRewards.begin()), 0.5, 0.5);
}

void ChallengeRewardsScrollItemAdapter::OnRowMade(const Views::ChallengeReward &row) {
    row.Detail->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row] {
        if (const int i = IndexOf(row); i >= 0) Chosen(mRewards[size_t(i)].ItemDetailData);
    });
}

void ChallengeRewardsScrollItemAdapter::UpdateViewsHolder(const Views::ChallengeReward &row, int index) {
    const ChallengeRewardData &reward = mRewards[size_t(index)];
    const ItemDetailData &detail = reward.ItemDetailData;
    row.StarAmount->SetText(std::to_string(reward.RequiredStarCount) + " x");
    row.Check->Object().SetActive(mStarCount >= reward.RequiredStarCount);
    row.Separator->Object().SetActive(index + 1 < int(mRewards.size()));
    row.Reward->SetText(Labelled(Say("ID_Reward")));

    row.Currency->Object().SetActive(!detail.ItemData);
    row.ItemDescription->Object().SetActive(detail.ItemData.has_value());
    ItemLook::LightStage(*row.Stage, detail);
    if (detail.ItemData) {
        row.ItemDescription->SetText(HelperManager::GetItemDescription(detail));
    } else {
        const int amount = detail.ChipAmount > 0   ? detail.ChipAmount
                           : detail.GoldAmount > 0 ? detail.GoldAmount
                                                   : detail.StarAmount;
        row.RewardAmount->SetText(Money::Amount(amount));
        if (detail.ChipAmount > 0 || detail.GoldAmount > 0)
            row.RewardType->Picture =
                Money::PictureOf(World(), detail.ChipAmount > 0 ? PriceType::Chip : PriceType::Gold);
        else
            row.RewardType->SetFile("star.png");
    }
    ShowPicture(*row.Picture, HelperManager::GetRewardUrl(detail));
}

} // namespace UI
} // namespace Ordova
