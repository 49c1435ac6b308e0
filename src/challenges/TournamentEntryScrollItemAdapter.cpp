#include "challenges/TournamentEntryScrollItemAdapter.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "protocol/UserData.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {

void TournamentEntryScrollItemAdapter::ShowItems(std::vector<Tier> arenas,
                                                 const Tournaments::Progress *progress,
                                                 const OrdovaService::UserData &user) {
    mArenas = std::move(arenas);
    mLevel = user.GetLevel();
    mHighest = progress ? progress->MaxAchievedTierIndex : 0;
    mIsOpen.clear();
    mBest = -1;
    for (int i = 0; i < Count(); ++i) {
        const Tier &tier = mArenas[size_t(i)];
        mIsOpen.push_back(Tournaments::IsUnlocked(tier, progress, mLevel));
        if (mIsOpen.back() && Tournaments::Balance(user, tier.EntryPriceType) >= Tournaments::EntryFee(tier))
            mBest = i;
    }
    ChangeItemCountTo(Count());
    ScrollTo(std::max(mBest, 0), 0.5, 0.5);
}

void TournamentEntryScrollItemAdapter::OnRowMade(const Views::Arena &row) {
    row.Root->Browsable = true; // what lies ahead can be looked at
    row.Root->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row] {
        const int i = IndexOf(row);
        if (i >= 0 && mIsOpen[size_t(i)]) Chosen(mArenas[size_t(i)]);
    });
}

void TournamentEntryScrollItemAdapter::UpdateViewsHolder(const Views::Arena &row, int index) {
    const Tier &tier = mArenas[size_t(index)];
    const bool isOpen = mIsOpen[size_t(index)];
    const PriceType prize = tier.Rounds.empty() ? PriceType::Chip : tier.Rounds.front().RoundRewardPriceType;
    row.Root->Interactable = isOpen;
    row.Picture->Picture = World().Get<Engine::LayoutLibrary>().Pictures.Read(Tournaments::PictureOf(tier));
    row.Picture->Grey = !isOpen;
    row.Name->SetText(Tournaments::ArenaName(tier));
    row.Prize->SetText(FormatText("{0:n0}", Tournaments::Prize(tier)));
    row.PrizeCoin->IsChip = prize == PriceType::Chip;
    row.Fee->SetText(FormatText("{0:n0}", Tournaments::EntryFee(tier)));
    row.FeeCoin->IsChip = tier.EntryPriceType == PriceType::Chip;
    row.Entry->Object().SetActive(isOpen);
    row.Entry->SetLook(Looks::Primary, index == mBest);
    row.Locked->Object().SetActive(!isOpen);
    if (!isOpen) row.LockText->SetText(WhyLocked(index));
}

std::string TournamentEntryScrollItemAdapter::WhyLocked(int index) const {
    const Tier &tier = mArenas[size_t(index)];
    std::string why;
    if (index > 0 && mHighest < tier.ViewIndex)
        why = FormatText(Localization::Localize("ID_UnlockTier"),
                         Tournaments::NameOf(mArenas[size_t(index) - 1]));
    if (mLevel < tier.LevelRequirement)
        why += (why.empty() ? "" : "\n") +
               FormatText(Localization::Localize("ID_UnlocksAtLevel"), tier.LevelRequirement);
    return why;
}

} // namespace UI
} // namespace Ordova
