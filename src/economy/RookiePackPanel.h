#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/RookiePack.h"

namespace Ordova {
inline namespace UI {

// The welcome gift for a new player: equipment, which he wears as soon as he has claimed it.
class RookiePackPanel : public VantikPanel {
public:
    Views::RookiePack View;
    static inline bool IsNeedToSee = false;    // the tutorial wants it shown
    static inline bool RookiePackSeen = false; // in this run, and claimed

    void OnCreate() override;
    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void ShowPanel() override;

private:
    void SendEquipRookieItemsRequest();
};

} // namespace UI
} // namespace Ordova
