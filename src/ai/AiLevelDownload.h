#pragma once

namespace Ordova {
class WebApiConnection;

// From now on, the content host's table of the computer's levels replaces the built-in one at each login.
void DownloadAILevels(WebApiConnection &connection);

} // namespace Ordova
