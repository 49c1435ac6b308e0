#pragma once
#include <string>

namespace Ordova {
class PlayerData;
inline namespace UI {
class LobbyManager;
class PanelRegistry;
} // namespace UI

void AddSeasonPanels(PanelRegistry &panels);
std::string SeasonLine(const PlayerData &player); // "Season 6 ends in 12 days"; "" before the login
// Before somebody pays for a season, or claims stars of it: true, and a word to him, when it is over.
bool TellOfSeasonsEnd(LobbyManager &lobby);

} // namespace Ordova
