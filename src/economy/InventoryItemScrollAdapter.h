#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "player_ui/StatManager.h"
#include "protocol/ShopData.h"
#include "views/InventoryItem.h"
#include <set>

namespace Ordova {
inline namespace UI {

// The things of one tab of the equipment: what the player has, with what is left of it, and then what he can
// buy, with its price. The buttons of a card ask the screen, as the hooks below say.
class InventoryItemScrollAdapter : public VantikScrollAdapterOf<Views::InventoryItem> {
public:
    using Item = OrdovaService::PurchasableItemData;

    std::function<void(const Item &)> Inspected; // a card, or a button that only leads to more about it
    std::function<void(const Item &)> Bought, EquipToggled;
    std::function<void(const Item &, bool on)> AutoRechargeSwitched;
    std::function<bool(const Item &)> IsAutoRecharge; // as it will be, once the backend knows

    void ShowItems(std::vector<Item> items); // as the backend sent them
    const std::vector<Item> &Items() const { return mItems; }
    void ForgetNewOnes() { mNew.clear(); } // they were seen

protected:
    void OnRowMade(const Views::InventoryItem &row) override;
    void UpdateViewsHolder(const Views::InventoryItem &row, int index) override;

private:
    using Row = Views::InventoryItem;
    const OrdovaService::UserItemData *GetUserItem(const Item &item) const; // nullptr: he has none
    bool IsNew(const Item &item); // he got it since he last looked here
    void ShowWhatIsLeft(const Row &row, const Item &item, const OrdovaService::UserItemData *owned);
    void ShowButtons(const Row &row, const Item &item, const OrdovaService::UserItemData *owned) const;

    std::vector<Item> mItems;
    std::set<OrdovaService::Guid> mNew;
    bool mFilling = false;
};

} // namespace UI
} // namespace Ordova
