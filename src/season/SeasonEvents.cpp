#include "season/SeasonEvents.h"
#include "backend/HubMessages.h"
#include "backend/WebApiConnection.h"
#include "lobby/LobbyManager.h"
#include "season/SeasonPanels.h"
#include "season/VantikPassPromisePanel.h"
#include "season/VantikPassSeasonStartPanel.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

void SeasonEvents::OnCreate() {
    auto &hub = World().Get<HubMessages>();
    const std::string object = gameObject().Name;
    hub.Register<bool>(object, "GoToVantikPassSeasonStartPanel", this,
                       [this](bool isNewUser) { GoToVantikPassSeasonStartPanel(isNewUser); });
    hub.Register(object, "GoToVantikPassPromisePanel", this, [this] { GoToVantikPassPromisePanel(); });
}

// Told at home, where the season is looked at, and where a match leads back to.
void SeasonEvents::OnFrame() {
    using enum PanelType;
    constexpr PanelType places[] = {Main, VantikPassReward, TournamentEntry, RoundEntry, ChallangeSteps};
    auto &lobby = World().Get<LobbyManager>();
    if (!lobby.WebConnection->PlayerData->IsSeasonOver() || !lobby.IsAtRest()) return;
    VantikPanel &page = *lobby.CurrentPanel();
    if (std::ranges::count(places, page.PanelType) == 0)
        mToldOn = nullptr;
    else if (mToldOn != &page && TellOfSeasonsEnd(lobby))
        mToldOn = page;
}

void SeasonEvents::GoToVantikPassSeasonStartPanel(bool isNewUser) {
    World().Get<LobbyManager>().Open(&VantikPassSeasonStartPanel::SetShowOption, isNewUser);
}
void SeasonEvents::GoToVantikPassPromisePanel() {
    World().Get<LobbyManager>().Open<VantikPassPromisePanel>();
}

} // namespace UI
} // namespace Ordova
