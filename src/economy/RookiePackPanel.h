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
    void HidePanel() override; // Back takes the gift, too

    // For the lesson, which shows it over its table.
    static void ShowPack(const Views::RookiePack &view, WebApiConnection &connection);
    static bool IsDue(const WebApiConnection &connection); // he saw it, and the backend hasn't answered yet
    static void ClaimPack(Engine::Component &owner,
                          std::function<void(bool isGiven)> done); // then he owns it

private:
    void SendEquipRookieItemsRequest();
};

} // namespace UI
} // namespace Ordova
