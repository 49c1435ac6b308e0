#include "season/SeasonPanels.h"
#include "backend/HelperManager.h"
#include "backend/WebApiConnection.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "foundation/ui/PanelRegistry.h"
#include "lobby/LobbyManager.h"
#include "season/OffersPanel.h"
#include "season/PurchaseRankAndRewardPanel.h"
#include "season/ReplaceMissionPanel.h"
#include "season/SeasonEvents.h"
#include "season/VantikPassAboutPanel.h"
#include "season/VantikPassPromisePanel.h"
#include "season/VantikPassRewardPanel.h"
#include "season/VantikPassSeasonStartPanel.h"
#include "season/VantikPassUpgradedPanel.h"

namespace Ordova {

void AddSeasonPanels(PanelRegistry &panels) {
    panels.Add<VantikPassRewardPanel>(PanelType::VantikPassReward);
    panels.Add<PurchaseRankAndRewardPanel>(PanelType::VantikPassPurchaseRankAndRewardPanel);
    panels.Add<VantikPassSeasonStartPanel>(PanelType::VantikPassSeasonStartPanel);
    panels.Add<VantikPassPromisePanel>(PanelType::VantikPassPromisePanel);
    panels.Add<VantikPassAboutPanel>(PanelType::VantikPassAboutPanel);
    panels.Add<VantikPassUpgradedPanel>(PanelType::VantikPassUpgradedPanel);
    panels.Add<ReplaceMissionPanel>(PanelType::ReplaceMissionPanel);
    panels.Add<VantikPassOfferPanel>(PanelType::VantikPassOfferPanel);
    panels.Add<TicketOfferPanel>(PanelType::TicketOfferPanel);
    panels.AddService<SeasonEvents>();
}

std::string SeasonLine(const PlayerData &player) {
    if (!player.Season()) return {};
    return "<color=#2BB685>" + FormatText(Say("ID_VantikPassSeasonEndsIn"), player.Season()) +
           "</color> <b>" + InBrass(HelperManager::DaysText(player.SeasonDaysLeft())) + "</b>";
}

bool TellOfSeasonsEnd(LobbyManager &lobby) {
    const PlayerData &player = *lobby.WebConnection->PlayerData;
    if (!player.IsSeasonOver()) return false;
    const auto say = [](const char *key) { return Localization::Localize(key); };
    lobby.ShowMessageBox({.Title = say("ID_Season"),
                          .Description = FormatText(say("ID_SeasonIsOver"), player.Season()),
                          .Buttons = {{say("ID_ContinueNoQuestionMark"), [&lobby] { lobby.GoOnline(); }}}});
    return true;
}

} // namespace Ordova
