#pragma once
#include "backend/contracts/ObjectiveType.h"
#include "server/Visit.h"

namespace OrdovaServer {

// Counts something that a player did for those of today's missions that ask for it.
void CountForMissions(Visit &visit, Account &account, OrdovaService::ObjectiveType type, int steps = 1);

} // namespace OrdovaServer
