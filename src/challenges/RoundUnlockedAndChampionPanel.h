#pragma once
#include "foundation/ui/MomentPanel.h"
#include "views/RoundWon.h"

namespace Ordova {
inline namespace UI {

// After a won round: which one is open now, or that the arena has a new champion, and what it brought.
class RoundUnlockedAndChampionPanel : public MomentPanel<Views::RoundWon> {
public:
    bool CanShow(const PopupQueueItem &item) const override; // not once the arena has gone
    void ShowPopup(const PopupQueueItem &item) override;
    void ShowSample() override;
    void OnShown(bool visibleAtBackground) override;

private:
    bool mIsChampion = false; // of the arena
};

} // namespace UI
} // namespace Ordova
