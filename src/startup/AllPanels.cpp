#include "startup/AllPanels.h"
#include "lobby/LobbyScene.h"

namespace Ordova {

void AddAllPanels(PanelRegistry &panels) {
    AddLobbyPanels(panels);
}

} // namespace Ordova
