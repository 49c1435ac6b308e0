#pragma once
#include "foundation/MatchKinds.h"
#include "match/Forward.h"

// The scene that every match is played in, and the way into it.
namespace Ordova {

inline constexpr const char *MatchSceneName = "Match";

// Starts a match without a game server: Practice, Hotseat or VersusAI, in which the computer may pose as a
// person. The scene is loaded at the end of the frame, in place of all others; until then details may be
// added to PlayerData::MatchData.
void EnterLocalMatch(WebApiConnection &connection, GameType gameType, MatchType matchType,
                     bool isOpponentFromDatabase = false);

} // namespace Ordova
