#pragma once
#include "foundation/ui/MomentPanel.h"
#include "views/LevelUp.h"

namespace Ordova {
inline namespace UI {

// Tells the player of a new level: leaves open, and the old level turns into the new one. Comes from the
// popup queue.
class LevelUpPanel : public MomentPanel<Views::LevelUp> {
public:
    void ShowPopup(const PopupQueueItem &item) override;
    void ShowSample() override;
    void OnShown(bool visibleAtBackground) override;
    void OnHide() override;

protected:
    void SetLocalizations() override;

private:
    void ShowLevel();

    int mNewLevel = 0, mStars = 0;
    uint64_t mMovement = 0;
};

} // namespace UI
} // namespace Ordova
