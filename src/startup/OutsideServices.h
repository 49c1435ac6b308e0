#pragma once

namespace Ordova {
class WebApiConnection;

// Adds what the game reaches beyond its own backend, beside the connection: videos, statistics,
// notifications, links, permissions. Each such service is an interface, with a stand-in behind it, as none
// exists for this version: it answers in a later frame, can be told to refuse, and keeps what it was asked
// for.
void AddOutsideServices(WebApiConnection &connection);

} // namespace Ordova
