#include "backend/PopupQueueItem.h"
#include <nlohmann/json.hpp>

template <class T>
struct nlohmann::adl_serializer<std::optional<T>> {
    static void to_json(json &j, const std::optional<T> &value) {
        if (value)
            j = *value;
        else
            j = nullptr;
    }
    static void from_json(const json &j, std::optional<T> &value) {
        if (j.is_null())
            value.reset();
        else
            value = j.get<T>();
    }
};

namespace OrdovaService {
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(ItemTypeData, ShopItemType, ItemValue, ItemDuration)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(ItemData, ItemId, ItemClass, Name, Description, Power, Spin,
                                                Helper, Time, XPBoost, ImageName, ItemType, ItemRarity)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(TrophyItemData, Name, Description, EarnedCount,
                                                EarnDescription, TrophyType)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(ItemDetailData, ItemData, TrophyItemData, ChipAmount,
                                                GoldAmount, StarAmount, XPAmount)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(LevelUpData, OldLevel, NewLevel, StarsGained, FinalStarAmount)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(RankUpData, OldRank, NewRank)
} // namespace OrdovaService

namespace Ordova {
inline namespace UI {
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(PopupQueueItem, PanelType, ItemDetailData, Title, LevelUpData,
                                                RankUpData, DivisionId)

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
    return nlohmann::json(items).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}
std::optional<std::vector<PopupQueueItem>> ReadPopups(const std::string &text) {
    const nlohmann::json list = nlohmann::json::parse(text, nullptr, false);
    if (!list.is_array()) return {};
    std::vector<PopupQueueItem> items;
    for (const nlohmann::json &entry : list) {
        try {
            auto item = entry.get<PopupQueueItem>();
            if (item.PanelType != PanelType::Main)
                items.push_back(std::move(item)); // no popup: it named none
        } catch (const nlohmann::json::exception &) {
        }
    }
    return items;
}

} // namespace UI
} // namespace Ordova
