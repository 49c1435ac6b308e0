#include "challenges/RoundEntryScrollItemAdapter.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {
using enum Tournaments::StepState;

void RoundEntryScrollItemAdapter::ShowItems(const Tournaments::Tier &tier,
                                            const Tournaments::Progress &progress) {
    mRounds = Tournaments::RoundsOf(tier);
    mProgress = progress;
    ChangeItemCountTo(int(mRounds.size()));
    ScrollTo(progress.CurrentRoundIndex.value_or(0), 0.5, 0.5);
}

void RoundEntryScrollItemAdapter::OnRowMade(const Views::Round &row) {
    const Engine::Ref<Engine::Component> self = this;
    row.Play->Clicked.Add(self, [this] { Play(); });
    row.Skip->Clicked.Add(self, [this, row] {
        if (const int i = IndexOf(row); i >= 0) Skip(mRounds[size_t(i)]);
    });
}

void RoundEntryScrollItemAdapter::UpdateViewsHolder(const Views::Round &row, int index) {
    constexpr float lowest = 0.54f, highest = 0.9f; // shares of the height
    constexpr int piles = 4;                        // from small to large
    const Tournaments::Round &round = mRounds[size_t(index)];
    const Tournaments::StepState state = Tournaments::StateOf(index, mProgress.CurrentRoundIndex);
    const bool isSkipped = Tournaments::IsSkipped(index, mProgress);
    const bool isWon = state == CompletedStep && !isSkipped;
    const int last = int(mRounds.size()) - 1;
    const float height = last ? lowest + (highest - lowest) * float(index) / float(last) : highest;
    row.Above->Place.Grow = 1 - height;
    row.Stair->Place.Grow = height;
    row.Stair->SetLook(Looks::StairNow, state == CurrentStep);
    row.Stair->SetLook(Looks::StairWon, state == CompletedStep);
    row.Stair->SetLook(Looks::StairTop, index == last);

    row.Round->SetText(FormatText(Localization::Localize("ID_Round_X"), index + 1));
    row.Gain->SetKey(isSkipped ? "ID_RoundSkipped" : isWon ? "ID_YouWonX" : "ID_Prize");
    row.Prize->Object().SetActive(!isSkipped);
    row.Reward->SetText(FormatText("{0:n0}", round.RoundReward));
    row.Coin->IsChip = round.RoundRewardPriceType == PriceType::Chip;
    row.Done->Object().SetActive(isWon);
    row.Play->Object().SetActive(state == CurrentStep);
    row.Skip->Object().SetActive(state == NextStep);
    row.SkipPrice->SetText(FormatText("{0:n0}", round.SkipAmount));
    row.SkipCoin->IsChip = round.SkipPriceType == PriceType::Chip;
    row.Crown->Picture = World().Get<Engine::LayoutLibrary>().Pictures.Read("vip-crown.png");
    row.Crown->Object().SetActive(index == last);
    row.Pile->Grey = isSkipped;
    ShowPicture(*row.Pile,
                HelperManager::GetImageUrl(HelperManager::GetVirtualCurrencyImageName(
                    VirtualCurrencySizeType(index * piles / (last + 1)), round.RoundRewardPriceType)));
}

} // namespace UI
} // namespace Ordova
