#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/SeasonStart.h"

namespace Ordova {
inline namespace UI {

// A new season has begun. It waits for who sees this for the first time, and leaves others by itself. Then
// the season is explained.
class VantikPassSeasonStartPanel : public PopupPanel<Views::SeasonStart> {
public:
    void SetShowOption(bool isNewUser); // before it is opened

    void OnCreate() override;
    void ShowPanel() override;
    void OnShown(bool visibleAtBackground) override;
    void OnVisibilityChanged(bool visibility) override;
    void OnHide() override;
    void ShowSample() override { SetShowOption(true); }

protected:
    void SetLocalizations() override;

private:
    bool mIsNewUser = false;
};

} // namespace UI
} // namespace Ordova
