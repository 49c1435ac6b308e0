#include "engine/render/GlContext.h"
#include <SDL.h>
#include <stdexcept>
#include <string>

namespace Engine {

GlContext::GlContext(int width, int height) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // nobody reads events here: Ctrl-C must end it by itself
    const bool ready = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    if (ready) mWindow = SDL_CreateWindow("", 0, 0, width, height, SDL_WINDOW_OPENGL);
    if (mWindow) mContext = SDL_GL_CreateContext(static_cast<SDL_Window *>(mWindow));
    if (!mContext) throw std::runtime_error(std::string("No OpenGL ES 3: ") + SDL_GetError());
}

GlContext::~GlContext() {
    SDL_GL_DeleteContext(mContext);
    SDL_DestroyWindow(static_cast<SDL_Window *>(mWindow));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

} // namespace Engine
