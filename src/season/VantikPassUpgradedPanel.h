#pragma once
#include "foundation/ui/PopupPanel.h"
#include "protocol/OfferData.h"
#include "views/PassUpgraded.h"

namespace Ordova {
inline namespace UI {

// Celebrates that the pass is the player's now. Then come the rewards that it opened.
class VantikPassUpgradedPanel : public PopupPanel<Views::PassUpgraded> {
public:
    // Before it is opened: what was bought, and the rank that he had then.
    void Celebrate(OrdovaService::ItemOfferType offerType, int rankBefore);

    void OnCreate() override;
    void ShowPanel() override;
    void OnHide() override;

private:
    void ShowCard(double share); // of its way in, 0 to 1

    bool mIsMusicOff = false; // it was, before this came
};

} // namespace UI
} // namespace Ordova
