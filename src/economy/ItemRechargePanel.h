#pragma once
#include "foundation/ui/PopupPanel.h"
#include "protocol/ItemData.h"
#include "views/ItemRecharge.h"
#include <map>

namespace Ordova {
inline namespace UI {

// Offers, one after the other, to recharge by watching videos what ran dry in a match.
class ItemRechargePanel : public PopupPanel<Views::ItemRecharge> {
public:
    // Before it is opened: charges that one video gives, by item. Only what the player has is offered.
    void SetRechargeAmounts(const std::map<OrdovaService::Guid, int> &rechargeAmounts);

    void OnCreate() override;
    void ShowSample() override;

private:
    enum class RechargeState { Default, RechargeAgain, Done };
    struct ItemRechargeData {
        OrdovaService::UserItemData UserItem;
        int RechargeAmount;
    };
    void UpdateUI(RechargeState state);
    void OnRechargeButtonClicked();
    void OnRewarded();
    void OnContinueButtonClicked();
    bool IsVideoReady() const;

    std::vector<ItemRechargeData> mOrderedItems; // the shown one first
};

} // namespace UI
} // namespace Ordova
