#pragma once
#include "server/Visit.h"

namespace OrdovaServer {

// Whoever plays something else, or has gone, doesn't wait for an answer to his invitation any more.
void EndInviteOf(Visit &visit, const std::string &userId);

} // namespace OrdovaServer
