#pragma once
#include "backend/contracts/ClaimedRewardData.h"
#include "foundation/ui/PopupPanel.h"
#include "views/Vip.h"

namespace OrdovaService {
struct PaymentItemData;
}
namespace Ordova {
inline namespace UI {

// What VIPs have, the subscription that makes one, and their gift of the day.
class VIPPanel : public PopupPanel<Views::Vip> {
public:
    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    void OnFrame() override; // the clock

private:
    using Bonus = OrdovaService::PlayerVipBonusInquiryResponseModel;
    void ShowMembership();
    void ShowBonus();
    void SendGetDailyBonusRewardRequest();
    void Subscribe(const char *name);
    void OnClaimButtonClicked();
    void OnInfoButtonClicked();
    const OrdovaService::PaymentItemData *FindProduct(const std::string &name) const; // nullptr: not sold

    Bonus mBonus;
};

} // namespace UI
} // namespace Ordova
