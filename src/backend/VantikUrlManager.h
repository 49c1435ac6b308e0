#pragma once
#include "backend/RootService.h"
#include "engine/platform/Browser.h"
#include <functional>

namespace Ordova {

// Opens pages outside the game: the store's, news.
class VantikUrlManager : public RootService<VantikUrlManager> {
public:
    std::function<bool(const std::string &url)> Open = Engine::OpenAddress; // unless a test knows another way

    // An appUrl is a link that another app on the device takes, where the page can't be opened: nobody can
    // tell whether there is such an app. False: neither can be opened, or is an address of the web.
    bool OpenUrl(const std::string &url, const std::string &appUrl = "");

    void OpenStorePage(); // of this game, if it is in a store

private:
    bool IsAllowed(const std::string &url) const;
};

} // namespace Ordova
