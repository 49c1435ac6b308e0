#include "startup/AllPanels.h"
#include "challenges/ChallengePanels.h"
#include "lobby/LobbyScene.h"

namespace Ordova {

void AddAllPanels(PanelRegistry &panels) {
    AddLobbyPanels(panels);
    AddChallengePanels(panels);
}

} // namespace Ordova
