#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/RookiePack.h"

namespace Ordova {
inline namespace UI {

// The welcome gift for a new player: equipment, which he wears as soon as he has claimed it.
class RookiePackPanel : public PopupPanel<Views::RookiePack> {
public:
    static inline bool IsNeedToSee = false;    // the tutorial wants it shown
    static inline bool RookiePackSeen = false; // in this run, and claimed

    void OnCreate() override;
    void ShowPanel() override;

private:
    void SendEquipRookieItemsRequest();
};

} // namespace UI
} // namespace Ordova
