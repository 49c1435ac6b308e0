#include "engine/platform/Clipboard.h"
#include "engine/core/World.h"
#include <SDL.h>

namespace Engine {

Clipboard::Clipboard(World &world) : mWorld(world) {
    world.Provide(*this);
}
Clipboard::~Clipboard() {
    mWorld.Withdraw(*this);
}

std::string Clipboard::Text() const {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return mOwn;
    char *text = SDL_GetClipboardText();
    const std::string copy = text ? text : "";
    SDL_free(text);
    return copy;
}
void Clipboard::SetText(const std::string &text) {
    mOwn = text;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}

} // namespace Engine
