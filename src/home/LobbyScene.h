#pragma once
#include <functional>

namespace Engine {
class SceneManager;
}
namespace Ordova {
inline namespace UI {
class PanelRegistry;
}

inline constexpr const char *LobbySceneName = "Lobby";

void AddLobbyPanels(PanelRegistry &panels);

// Once, by the main program: the home screen before a table, with all screens of the PanelRegistry that the
// world provides. `quit` is called when the player wants to end the game. Then load the scene by its name.
void RegisterLobbyScene(Engine::SceneManager &scenes, std::function<void()> quit);

} // namespace Ordova
