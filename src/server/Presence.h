#pragma once
#include "foundation/BackendTypes.h"
#include "server/Visit.h"

// Who is there, and whether he is in a match. His friends learn of each change at once.
namespace OrdovaServer {

struct Arrival {}; // Answers::Fill<Arrival> is called when somebody can hear pushes from now on

Ordova::PlayerOnlineState OnlineStateOf(Visit &visit, const std::string &userId);
// The hub says so: the first of his games has a line, or the last one has none any more.
void ComeOrGo(Visit &visit, const std::string &userId, bool isThere);

} // namespace OrdovaServer
