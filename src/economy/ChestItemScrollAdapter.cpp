#include "economy/ChestItemScrollAdapter.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "engine/storage/Record.h"
#include "foundation/Localization.h"
#include "player_ui/Money.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void ChestItemScrollAdapter::UpdateItems(std::vector<ChestItemData> items) {
    std::erase_if(items, [](const ChestItemData &item) { return item.ItemDetails.empty(); });
    std::ranges::stable_sort(items, {}, &ChestItemData::ViewIndex);
    const int count = int(items.size());
    std::ranges::rotate(items, items.begin() + (count + 1) / 2);
    std::vector<ItemDetailData> contents;
    for (const ChestItemData &item : items) contents.push_back(item.ItemDetails.front());
    if (Engine::SameRecords(contents, mContents)) return; // he may have moved the list
    mContents = std::move(contents);
    ChangeItemCountTo(count);
    ScrollTo(count / 2, 0.5, 0.5);
}

void ChestItemScrollAdapter::OnRowMade(const Views::ChestContent &row) {
    row.Root->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, row] {
        if (const int i = IndexOf(row); i >= 0) Chosen(mContents[size_t(i)]);
    });
}

void ChestItemScrollAdapter::UpdateViewsHolder(const Views::ChestContent &row, int index) {
    const ItemDetailData &content = mContents[size_t(index)];
    std::string header, title;
    const auto amount = [&](int count, const char *name) {
        if (!count) return;
        title = Money::Amount(count);
        header = Localization::Localize(name);
    };
    amount(content.XPAmount, "ID_XP_Caps");
    amount(content.StarAmount, "ID_Star");
    amount(content.GoldAmount, "ID_Gold");
    amount(content.ChipAmount, "ID_Chips");
    if (const auto &item = content.ItemData) {
        title = Localization::Localize(item->Description);
        if (item->ItemType.ShopItemType == ShopItemType::Periodic)
            header = HelperManager::GetItemDurationText(content);
        if (item->ItemType.ShopItemType == ShopItemType::Numerable)
            amount(item->ItemType.ItemValue, item->Description.c_str());
    }
    row.Header->SetText(header);
    row.Title->SetText(title);
    ShowPicture(*row.Picture, HelperManager::GetRewardUrl(content));
}

} // namespace UI
} // namespace Ordova
