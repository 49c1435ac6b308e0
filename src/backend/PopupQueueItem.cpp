#include "backend/PopupQueueItem.h"
#include "engine/storage/Record.h"

namespace Ordova {
inline namespace UI {

void PopupQueueItem::List(Engine::RecordFields &fields) {
    using R = PopupQueueItem;
    fields.Add<&R::PanelType, &R::ItemDetailData, &R::Title, &R::LevelUpData, &R::RankUpData, &R::DivisionId,
               &R::WonRound, &R::Player>();
}

static std::string NameOf(const OrdovaService::ItemDetailData &line) {
    if (line.ItemData) return line.ItemData->Name;
    if (line.TrophyItemData) return line.TrophyItemData->Name;
    const std::pair<int, const char *> amounts[] = {{line.ChipAmount, "chips"},
                                                    {line.GoldAmount, "gold"},
                                                    {line.StarAmount, "stars"},
                                                    {line.XPAmount, "xp"}};
    for (auto &[amount, unit] : amounts)
        if (amount) return std::to_string(amount) + unit;
    return "";
}

std::string PopupQueueItem::ToString() const {
    const std::string text = "PanelType: " + NameOf(PanelType);
    if (ItemDetailData) return text + " ItemDetailData: " + UI::NameOf(*ItemDetailData);
    if (LevelUpData)
        return text + " OldLevel: " + std::to_string(LevelUpData->OldLevel) +
               " NewLevel: " + std::to_string(LevelUpData->NewLevel) +
               " StarsGained: " + std::to_string(LevelUpData->StarsGained);
    if (RankUpData)
        return text + " OldRank: " + std::to_string(RankUpData->OldRank) +
               " NewRank: " + std::to_string(RankUpData->NewRank);
    return DivisionId ? text + " Division: " + std::to_string(DivisionId) : text;
}

std::string WritePopups(const std::vector<PopupQueueItem> &items) {
    return Engine::WriteJson(items);
}
std::optional<std::vector<PopupQueueItem>> ReadPopups(const std::string &json) {
    auto items = Engine::ReadJson<std::vector<PopupQueueItem>>(json);
    if (items) // one that names no popup
        std::erase_if(*items, [](const PopupQueueItem &item) { return item.PanelType == PanelType::Main; });
    return items;
}

} // namespace UI
} // namespace Ordova
