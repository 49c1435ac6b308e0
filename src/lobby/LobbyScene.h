#pragma once
#include "lobby/MatchChoice.h"
#include <functional>

namespace Engine {
class SceneManager;
}
namespace Ordova {

inline constexpr const char *LobbySceneName = "Lobby";

// Once, by the main program: the start screen with all that opens from it, before a table. `play` gets what
// the player chose, `quit` his wish to end the game. Then load the scene by its name.
void RegisterLobbyScene(Engine::SceneManager &scenes, std::function<void(const MatchChoice &)> play,
                        std::function<void()> quit);

} // namespace Ordova
