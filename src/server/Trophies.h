#pragma once
#include "protocol/TrophyType.h"
#include "server/Visit.h"

namespace OrdovaServer {

// One that nobody earns by himself: it comes with something else, each time.
void GiveTrophy(Visit &visit, Account &account, OrdovaService::TrophyType type);

} // namespace OrdovaServer
