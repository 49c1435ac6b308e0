#pragma once
#include <functional>
#include <string>

namespace Ordova {
class WebApiConnection;

// After each login, takes over a file from the content host. What the game brings itself stays when there is
// none.
void DownloadAtLogin(WebApiConnection &connection, const std::string &path,
                     std::function<void(const std::string &text)> take);

} // namespace Ordova
