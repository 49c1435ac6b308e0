#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/SeasonPromise.h"

namespace Ordova {
inline namespace UI {

// Tells who had the pass that a new season has begun, and with how many stars it does for him.
class VantikPassPromisePanel : public PopupPanel<Views::SeasonPromise> {
public:
    void OnCreate() override;
    void ShowPanel() override;

protected:
    void SetLocalizations() override;

private:
    void GetSeasonDataRequest();
    int Stars() const; // with which he begins

    int mCurrentSeasonNo = 0;
};

} // namespace UI
} // namespace Ordova
