#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/ExpiredItem.h"

namespace Ordova {
inline namespace UI {

// Says that something of the player's has expired. Comes from the popup queue, once for each thing.
class ExpiredItemsPanel : public PopupPanel<Views::ExpiredItem> {
public:
    void OnCreate() override;
    void ShowPopup(const PopupQueueItem &item) override;
    void ShowSample() override;
};

} // namespace UI
} // namespace Ordova
