#include "backend/VantikUrlManager.h"
#include "backend/WebApiConnection.h"
#include "backend/WebConfig.h"
#include "engine/net/WebAddress.h"
#include "foundation/Logger.h"
#include <algorithm>

namespace Ordova {

// Addresses also come from the net. Only a store's may name an app, and these are configured.
bool VantikUrlManager::IsAllowed(const std::string &url) const {
    if (Engine::WebAddress::Read(url, "http")) return true;
    const WebConfig &config = World().Get<WebConfig>();
    const auto links = {config.StoreLink, config.Snooker.StoreLink, config.Carom.StoreLink};
    return !url.empty() && std::ranges::count(links, url) > 0;
}

bool VantikUrlManager::OpenUrl(const std::string &url, const std::string &appUrl) {
    for (const std::string &one : {url, appUrl})
        if (IsAllowed(one) && Open(one)) return true;
    Logger::LogError("Nothing opens " + url);
    return false;
}

void VantikUrlManager::OpenStorePage() {
    const WebConfig &config = World().FindComponent<WebApiConnection>()->Config;
    if (!config.AppLink.empty()) OpenUrl(config.AppLink, config.StoreLink);
}

} // namespace Ordova
