#include "season/SeasonEvents.h"
#include "backend/HubMessages.h"
#include "lobby/LobbyManager.h"
#include "season/VantikPassPromisePanel.h"
#include "season/VantikPassSeasonStartPanel.h"

namespace Ordova {
inline namespace UI {

void SeasonEvents::OnCreate() {
    auto &hub = World().Get<HubMessages>();
    const std::string object = gameObject().Name;
    hub.Register<bool>(object, "GoToVantikPassSeasonStartPanel", this,
                       [this](bool isNewUser) { GoToVantikPassSeasonStartPanel(isNewUser); });
    hub.Register(object, "GoToVantikPassPromisePanel", this, [this] { GoToVantikPassPromisePanel(); });
}

void SeasonEvents::GoToVantikPassSeasonStartPanel(bool isNewUser) {
    World().Get<LobbyManager>().Open(&VantikPassSeasonStartPanel::SetShowOption, isNewUser);
}
void SeasonEvents::GoToVantikPassPromisePanel() {
    World().Get<LobbyManager>().Open<VantikPassPromisePanel>();
}

} // namespace UI
} // namespace Ordova
