/*
 * Fills the registry by calling each group's own function and then adds the tutorial as a service.
 * GameApplication does this while it is constructed, before it enters the first scene.
 */
#include "startup/AllPanels.h"
#include "challenges/ChallengePanels.h"
#include "economy/EconomyPanels.h"
#include "foundation/ui/PanelRegistry.h"
#include "home/LobbyScene.h"
#include "season/MinigamePanels.h"
#include "season/SeasonPanels.h"
#include "social/SocialPanels.h"
#include "tutorial/TutorialPanel.h"

namespace Ordova {

void AddAllPanels(PanelRegistry &panels) {
    AddLobbyPanels(panels);
    AddEconomyPanels(panels);
    AddSocialPanels(panels);
    AddSeasonPanels(panels);
    AddMinigamePanels(panels);
    AddChallengePanels(panels);
    panels.AddService<TutorialPanel>();
}

} // namespace Ordova
