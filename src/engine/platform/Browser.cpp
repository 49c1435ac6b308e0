#include "engine/platform/Browser.h"
#include <SDL.h>
#include <SDL_misc.h>

namespace Engine {

bool OpenAddress(const std::string &address) {
    return SDL_WasInit(SDL_INIT_VIDEO) && SDL_OpenURL(address.c_str()) == 0;
}

} // namespace Engine
