#include "startup/AllPanels.h"
#include "challenges/ChallengePanels.h"
#include "economy/EconomyPanels.h"
#include "lobby/LobbyScene.h"
#include "social/SocialPanels.h"
#include "season/MinigamePanels.h"

namespace Ordova {

void AddAllPanels(PanelRegistry &panels) {
    AddLobbyPanels(panels);
    AddChallengePanels(panels);
    AddEconomyPanels(panels);
    AddSocialPanels(panels);
    AddMinigamePanels(panels);
}

} // namespace Ordova
