#pragma once
#include "protocol/MiniGamesData.h"
#include <string>

// What players are told of their chances in the small games, as the backend's data say.
namespace Ordova::MinigameOdds {

// How many of all hi-lo games reach so many right guesses, if each is the likelier one: 0 to 1.
double OfRightGuesses(int count);

std::string TellOfHiLo(const OrdovaService::HighLowData &game);
std::string TellOfLuckySpin(const OrdovaService::LuckySpinData &game);

// The one wheel that is offered; nullptr: none.
const OrdovaService::LuckySpinPackData *SelectedSpinPack(const OrdovaService::LuckySpinData &game);

} // namespace Ordova::MinigameOdds
