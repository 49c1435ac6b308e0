#include "player_ui/StatManager.h"
#include "backend/V2ItemStatData.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

static constexpr StatType All[] = {StatType::Power, StatType::Spin, StatType::Helper, StatType::Time};

static int Raw(const ItemData &data, StatType type) {
    switch (type) {
    case StatType::Power: return data.Power;
    case StatType::Spin: return data.Spin;
    case StatType::Helper: return data.Helper;
    default: return data.Time;
    }
}

int StatManager::GetStatValue(const ItemData &data, StatType type) {
    return V2ItemStatData::GetStatCount(Raw(data, type));
}

void StatManager::SetStatSprite(StatType type, int active, int passive) const {
    int i = 0;
    for (Engine::SceneObject *cell : mRows[size_t(type)]->Object().Children()) {
        auto &bar = *cell->Find<Engine::Widget>();
        bar.On = i < active;
        bar.SetLook(Looks::Spent, i >= active && i < active + passive);
        ++i;
    }
}

void StatManager::UpdateItemStats(const ItemData &itemData, StatStateType stateType) const {
    for (const StatType type : All) {
        const int count = GetStatValue(itemData, type);
        SetStatSprite(type, stateType == StatStateType::Active ? count : 0,
                      stateType == StatStateType::Passive ? count : 0);
    }
}

void StatManager::UpdateEquipmentStats(const std::vector<UserItemData> &userItems) const {
    int working[4] = {}, spent[4] = {};
    for (const UserItemData &item : userItems) {
        const ItemClassType worn = item.ItemData.ItemClass;
        if (!item.Equipped || worn == ItemClassType::Booster || worn == ItemClassType::Ticket ||
            worn == ItemClassType::Chest)
            continue;
        const bool works = item.Amount > 0 || item.ItemData.ItemType.ShopItemType == ShopItemType::Permanent;
        for (const StatType type : All) (works ? working : spent)[int(type)] += Raw(item.ItemData, type);
    }
    for (const StatType type : All)
        SetStatSprite(type, V2ItemStatData::GetStatCount(working[int(type)]),
                      V2ItemStatData::GetStatCount(spent[int(type)]));
}

void StatManager::ResetStatImages() const {
    for (const StatType type : All) SetStatSprite(type, 0, 0);
}

} // namespace UI
} // namespace Ordova
