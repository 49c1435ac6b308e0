#include "startup/AllPanels.h"
#include "challenges/ChallengePanels.h"
#include "economy/EconomyPanels.h"
#include "lobby/home/LobbyScene.h"
#include "season/MinigamePanels.h"
#include "season/SeasonPanels.h"
#include "social/SocialPanels.h"

namespace Ordova {

void AddAllPanels(PanelRegistry &panels) {
    AddLobbyPanels(panels);
    AddChallengePanels(panels);
    AddEconomyPanels(panels);
    AddSeasonPanels(panels);
    AddSocialPanels(panels);
    AddMinigamePanels(panels);
}

} // namespace Ordova
