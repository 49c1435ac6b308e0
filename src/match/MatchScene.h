#pragma once
#include "match/Forward.h"
#include "foundation/MatchKinds.h"

namespace Engine {
class SceneManager;
}

// The scene that every match is played in, and the way into it.
namespace Ordova {

inline constexpr const char *MatchSceneName = "Match";

// Once, by the main program: the match and the rooms around its table.
void RegisterMatchScenes(Engine::SceneManager &scenes);

// Starts a match without a game server: Practice, Hotseat or VersusAI. The scene is loaded at the end of the
// frame, in place of all others.
void EnterLocalMatch(WebApiConnection &connection, GameType gameType, MatchType matchType);

} // namespace Ordova
