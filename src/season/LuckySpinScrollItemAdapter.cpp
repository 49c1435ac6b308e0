#include "season/LuckySpinScrollItemAdapter.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include <algorithm>
#include <cmath>

namespace Ordova {
inline namespace UI {

void LuckySpinScrollItemAdapter::Initialize(std::vector<Prize> prizes) {
    mPrizes = std::move(prizes);
    Init();
    mReel = gameObject().Add<SpinningReel>();
    mReel->Moved = [](const Engine::Widget &cell, double place, double calm) {
        constexpr double forward = 0.08; // how much larger the one in the middle is
        cell.Object().Transform.LocalScale =
            Engine::Vector3(1 + forward * calm * std::max(0., 1 - std::abs(place)));
    };
    ChangeItemCountTo(int(mPrizes.size()));
    mReel->StandAt(0);
}
std::string LuckySpinScrollItemAdapter::PictureOf(const Prize &prize) const {
    return HelperManager::GetRewardUrl(prize.ItemDetailData);
}
void LuckySpinScrollItemAdapter::KeepPrizes() {
    for (const Prize &prize : mPrizes) KeepPicture(PictureOf(prize));
    UpdateAllVisibleItems();
}

void LuckySpinScrollItemAdapter::OnRowMade(const Views::LuckyPrize &row) {
    row.Root->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row] {
        if (const int i = IndexOf(row); i >= 0 && Chosen) Chosen(mPrizes[size_t(i)]);
    });
}
void LuckySpinScrollItemAdapter::UpdateViewsHolder(const Views::LuckyPrize &row, int index) {
    const auto &prize = mPrizes[size_t(index)].ItemDetailData;
    ShowPicture(*row.Picture, PictureOf(mPrizes[size_t(index)]));
    row.Footer->SetText(prize.ItemData ? HelperManager::GetItemDurationText(prize)
                                       : HelperManager::GetItemDescription(prize));
}

} // namespace UI
} // namespace Ordova
