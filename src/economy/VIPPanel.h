#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/Vip.h"

namespace OrdovaService {
struct PaymentItemData;
}
namespace Ordova {
class VipBonus;
inline namespace UI {

// What VIPs have, the subscription that makes one, and their gift of the day.
class VIPPanel : public PopupPanel<Views::Vip> {
public:
    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    void OnFrame() override; // the clock

private:
    void ShowMembership();
    void ShowBonus();
    void Subscribe(const std::string &name);
    void OnClaimButtonClicked();
    void OnInfoButtonClicked();
    void OpenPage(const std::string &address);
    const OrdovaService::PaymentItemData *FindProduct(const std::string &name) const; // nullptr: not sold

    Engine::Ref<VipBonus> mBonus; // the lobby's
};

} // namespace UI
} // namespace Ordova
