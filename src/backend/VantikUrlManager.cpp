#include "backend/VantikUrlManager.h"
#include "backend/WebApiConnection.h"
#include "backend/WebConfig.h"
#include "engine/net/WebAddress.h"
#include "foundation/Logger.h"

namespace Ordova {

// Addresses also come from the net. Only the store's may name an app, and that one is configured.
bool VantikUrlManager::IsAllowed(const std::string &url) const {
    return Engine::WebAddress::Read(url, "http") ||
           (!url.empty() && url == World().Get<WebConfig>().StoreLink);
}

bool VantikUrlManager::OpenUrl(const std::string &url, const std::string &appUrl) {
    for (const std::string &one : {appUrl, url})
        if (IsAllowed(one) && Open(one)) return true;
    Logger::LogError("Nothing opens " + url);
    return false;
}

void VantikUrlManager::OpenStorePage() {
    const WebConfig &config = World().FindComponent<WebApiConnection>()->Config;
    if (!config.AppLink.empty()) OpenUrl(config.AppLink, config.StoreLink);
}

} // namespace Ordova
