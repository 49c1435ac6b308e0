#include "engine/platform/Browser.h"
#include "engine/core/Log.h"
#include <SDL.h>
#include <SDL_misc.h>

namespace Engine {

bool OpenPage(const std::string &address) {
    const bool isPage = address.starts_with("https://") || address.starts_with("http://");
    if (isPage && SDL_WasInit(SDL_INIT_VIDEO) && SDL_OpenURL(address.c_str()) == 0) return true;
    Log(LogKind::Warning, "This page can't be opened: " + address);
    return false;
}

} // namespace Engine
