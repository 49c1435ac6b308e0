#pragma once

namespace Ordova {
class WebApiConnection;

// Adds what the game reaches beyond its own backend, beside the connection: videos, ... Each service has an
// interface, and a stand-in behind it, as none of them exists for this version.
void AddOutsideServices(WebApiConnection &connection);

} // namespace Ordova
