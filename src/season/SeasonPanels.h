#pragma once

namespace Ordova {
inline namespace UI {
class LobbyManager;
class PanelRegistry;
} // namespace UI

void AddSeasonPanels(PanelRegistry &panels);
// Before somebody pays for a season: true, and a word to him, when it is over.
bool TellOfSeasonsEnd(LobbyManager &lobby);

} // namespace Ordova
