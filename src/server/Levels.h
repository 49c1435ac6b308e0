#pragma once
#include "server/Visit.h"

// How players rise.
namespace OrdovaServer {

void GainXP(Visit &visit, Account &account, int amount); // tells the player's games of new levels
// Answers with the name of the division that the player rose into, if any, and tells his games.
std::string GainElo(Visit &visit, Account &account, double amount);

} // namespace OrdovaServer
