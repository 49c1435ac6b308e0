#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/LevelUp.h"

namespace Ordova {
inline namespace UI {

// Tells the player of a new level. Comes from the popup queue.
class LevelUpPanel : public VantikPanel {
public:
    Views::LevelUp View;

    void OnCreate() override;
    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void ShowPopup(const PopupQueueItem &item) override;
    void ShowSample() override;
    void OnShown(bool visibleAtBackground) override; // the old level turns into the new one

protected:
    void SetLocalizations() override;

private:
    int mNewLevel = 0, mStars = 0;
};

} // namespace UI
} // namespace Ordova
