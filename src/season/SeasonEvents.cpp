#include "season/SeasonEvents.h"
#include "backend/HubMessages.h"
#include "backend/PopupQueueManager.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/RewardData.h"
#include "lobby/LobbyManager.h"
#include "season/PurchaseRankAndRewardPanel.h"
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
    const WebApiConnection &connection = *World().Get<LobbyManager>().WebConnection;
    connection.PopupQueueManager->EarnsReward = [&connection](const OrdovaService::RankUpData &ranks) {
        return PurchaseRankAndRewardPanel::CheckRankForReward(ranks.OldRank, ranks.NewRank,
                                                              *connection.PlayerData);
    };
}

void SeasonEvents::GoToVantikPassSeasonStartPanel(bool isNewUser) {
    World().Get<LobbyManager>().Open(&VantikPassSeasonStartPanel::SetShowOption, isNewUser);
}
void SeasonEvents::GoToVantikPassPromisePanel() {
    World().Get<LobbyManager>().Open<VantikPassPromisePanel>();
}

} // namespace UI
} // namespace Ordova
