#pragma once
#include "engine/ui/Widget.h"
#include "protocol/ItemData.h"
#include <array>
#include <vector>

namespace Ordova {
inline namespace UI {

enum class StatType { Power = 0, Spin = 1, Helper = 2, Time = 3 };
enum class StatStateType { Default = 0, Active = 1, Passive = 2 }; // Passive: of an item without charges

// Shows what equipment gives, as four rows of ten cells. Made from the rows of a layout's `strengths`:
//
//     StatManager({View.Power, View.Spin, View.Helper, View.Time}).UpdateItemStats(item,
//     StatStateType::Active);
class StatManager {
public:
    using Rows = std::array<Engine::Ref<Engine::Widget>, 4>; // by StatType
    StatManager() = default;
    explicit StatManager(Rows rows) : mRows(std::move(rows)) {}

    void UpdateItemStats(const OrdovaService::ItemData &itemData, StatStateType stateType) const;
    void UpdateEquipmentStats(const std::vector<OrdovaService::UserItemData> &userItems) const; // of all worn
    void ResetStatImages() const;

    static int GetStatValue(const OrdovaService::ItemData &data, StatType type); // 0 to 10 cells

private:
    void SetStatSprite(StatType type, int active, int passive) const;

    Rows mRows;
};

} // namespace UI
} // namespace Ordova
