#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/RankUp.h"

namespace Ordova {
inline namespace UI {

// The player has risen into another league.
class RankUpPanel : public VantikPanel {
public:
    Views::RankUp View;

    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void OnCreate() override;
    void ShowPopup(const PopupQueueItem &item) override;
};

} // namespace UI
} // namespace Ordova
