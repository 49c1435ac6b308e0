#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/SeasonAbout.h"

namespace Ordova {
inline namespace UI {

// Explains the season on two pages: what stars are for, and what the pass adds.
class VantikPassAboutPanel : public PopupPanel<Views::SeasonAbout> {
public:
    void OnCreate() override;
    void ShowPanel() override;

protected:
    void SetLocalizations() override;

private:
    void ShowPage(int index); // 0 or 1
    void ShowPictures();

    int mVisiblePanelIndex = 0;
};

} // namespace UI
} // namespace Ordova
