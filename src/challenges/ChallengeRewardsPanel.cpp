#include "challenges/ChallengeRewardsPanel.h"
#include "backend/WebApiConnection.h"
#include "challenges/ChallangeStepsPanel.h"
#include "challenges/ChallengeProgressBar.h"
#include "challenges/ChallengeRewardsScrollItemAdapter.h"
#include "economy/ItemDetailPopupPanel.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void ChallengeRewardsPanel::OnCreate() {
    View.Close->Clicked.Add(this, &ChallengeRewardsPanel::OnCloseButtonClicked);
    DefaultHighlightedButton = View.Close;
    mRewards = View.Rewards->Object().Add<ChallengeRewardsScrollItemAdapter>();
    mRewards->Init();
    mRewards->Chosen = [this](const ItemDetailData &reward) {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->Open(&ItemDetailPopupPanel::UpdateItemDetailPopup, reward);
    };
}

void ChallengeRewardsPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    if (mCurrentChallengeType != ChallengeType()) SendGetChallengeRewardsRequest();
    ShowRewards();
}

ChallengeItemType ChallengeRewardsPanel::ChallengeType() const {
    return ChallengeItemType(mOwner->Find<ChallangeStepsPanel>()->Challenge().ChallengeIndex);
}

// Nothing of another challenge is shown meanwhile. Who fails to get an answer asks again the next time.
void ChallengeRewardsPanel::SendGetChallengeRewardsRequest() {
    mCurrentChallengeType.reset();
    mAnswer = {};
    const ChallengeItemType type = ChallengeType();
    mWebConnection->Post(Calls::GetChallengeRewards, type, this, [this, type](const auto &result) {
        if (!result.Succeeded() || type != ChallengeType()) return;
        mCurrentChallengeType = type;
        mAnswer = result.Data;
        std::ranges::stable_sort(mAnswer.ChallengeRewardData, {}, &ChallengeRewardData::RequiredStarCount);
        ShowRewards();
    });
}

void ChallengeRewardsPanel::ShowRewards() {
    const ChallengeStanding standing = mOwner->Find<ChallangeStepsPanel>()->Standing();
    mRewards->ShowItems(mAnswer.ChallengeRewardData,
                        std::max(mAnswer.UserStarCount, standing.CollectedStars()));
    std::vector<int> counts;
    for (const ChallengeRewardData &reward : mAnswer.ChallengeRewardData)
        counts.push_back(reward.RequiredStarCount);
    ChallengeProgressBar{View.StarCount, View.StarBar, View.Gifts}.UpdateBar(standing.CollectedStars(),
                                                                             counts, standing.MaxStars());
}

} // namespace UI
} // namespace Ordova
