#pragma once
#include "match/Forward.h"

namespace Ordova {
class VantikAgent;

class VantikAgentBuilder {
public:
    // The computer's player of that match's discipline, ready to play for that player.
    static VantikAgent &BuildVantikAgent(V2VantikGameManager &match, V2VantikPlayer &player);
    static void Install(); // from now on, matches against the computer have one
};

} // namespace Ordova
