#pragma once
#include <functional>
#include <string>

namespace Ordova {
class WebApiConnection;

// After each login, takes over a file from the content host. What the game brings itself stays when there is
// none, or when take answers false: it can't be read.
void DownloadAtLogin(WebApiConnection &connection, const std::string &path,
                     std::function<bool(const std::string &text)> take);

} // namespace Ordova
