#pragma once
#include "protocol/Basics.h"
#include <cstdint>

namespace OrdovaService {

// The base of every answer that changes what a player has: the balances after it, which replace the game's.
struct BaseTransactionResponse {
    int64_t FinalChips = 0, FinalGolds = 0;
    int FinalStars = 0; // of the season; only to be read in a StarTransactionResponse

    static void List(Engine::RecordFields &fields);
};
// The base of those that can change the season's stars, too.
struct StarTransactionResponse : BaseTransactionResponse {};

} // namespace OrdovaService
