#pragma once
#include "match/Forward.h"
#include "foundation/MatchKinds.h"

// The scene that every match is played in, and the way into it.
namespace Ordova {

inline constexpr const char *MatchSceneName = "Match";

// Starts a match without a game server: Practice, Hotseat or VersusAI. The scene is loaded at the end of the
// frame, in place of all others.
void EnterLocalMatch(WebApiConnection &connection, GameType gameType, MatchType matchType);

} // namespace Ordova
