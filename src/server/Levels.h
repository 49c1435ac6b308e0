#pragma once
#include "server/Visit.h"

// How players rise. Answers::Fill<LevelUpData> and Answers::Fill<DivisionChange> are called when they did.
namespace OrdovaServer {

struct DivisionChange {
    int From = 0, To = 0; // ids: the higher the better
};

void GainXP(Visit &visit, Account &account, int amount); // tells the player's games of new levels
// Answers with the name of the division that the player rose into, if any, and tells his games.
std::string GainElo(Visit &visit, Account &account, double amount);

} // namespace OrdovaServer
