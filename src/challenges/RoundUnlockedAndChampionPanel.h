#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/RoundWon.h"

namespace Ordova {
inline namespace UI {

// After a won round: which one is open now, or that the arena has a new champion, and what it brought.
class RoundUnlockedAndChampionPanel : public VantikPanel {
public:
    Views::RoundWon View;

    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void OnCreate() override;
    void ShowPopup(const PopupQueueItem &item) override;
};

} // namespace UI
} // namespace Ordova
