#include "startup/services/VantikUrlManager.h"
#include "foundation/Logger.h"
#include <SDL.h>
#include <SDL_misc.h>

namespace Ordova {

VantikUrlManager::VantikUrlManager()
    : Open([](const std::string &url) { return SDL_WasInit(SDL_INIT_VIDEO) && !SDL_OpenURL(url.c_str()); }) {}

bool VantikUrlManager::OpenUrl(const std::string &url, const std::string &appUrl) {
    for (const std::string &one : {appUrl, url})
        if (!one.empty() && Open(one)) return true;
    Logger::LogError("Nothing opens " + url);
    return false;
}

} // namespace Ordova
