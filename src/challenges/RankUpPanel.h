#pragma once
#include "foundation/ui/MomentPanel.h"
#include "views/RankUp.h"

namespace Ordova {
inline namespace UI {

// The player has risen into another league.
class RankUpPanel : public MomentPanel<Views::RankUp> {
public:
    void ShowPopup(const PopupQueueItem &item) override;
    void ShowSample() override;
    void OnShown(bool visibleAtBackground) override;
};

} // namespace UI
} // namespace Ordova
