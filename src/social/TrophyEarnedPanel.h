#pragma once
#include "foundation/ui/MomentPanel.h"
#include "views/TrophyEarned.h"

namespace Ordova {
inline namespace UI {

// The player has a new trophy.
class TrophyEarnedPanel : public MomentPanel<Views::TrophyEarned> {
public:
    bool CanShow(const PopupQueueItem &item) const override;
    void ShowPopup(const PopupQueueItem &item) override;
    void OnShown(bool visibleAtBackground) override;
    void ShowSample() override;

private:
    void PlayTrophyAnimations(); // first the picture, then the name
};

} // namespace UI
} // namespace Ordova
