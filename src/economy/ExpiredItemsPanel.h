#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/ExpiredItem.h"

namespace Ordova {
inline namespace UI {

// Says that something of the player's has expired. Comes from the popup queue, once for each thing.
class ExpiredItemsPanel : public VantikPanel {
public:
    Views::ExpiredItem View;

    void OnCreate() override;
    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void ShowPopup(const PopupQueueItem &item) override;
    void ShowSample() override;
};

} // namespace UI
} // namespace Ordova
