#pragma once

namespace Engine {

// An OpenGL ES 3 context with a picture but no window, for tests and for machines without a display. Current
// from construction on, in the thread that made it. One at a time.
class GlContext {
public:
    explicit GlContext(int width = 1280, int height = 720); // throws when there is no OpenGL ES 3
    ~GlContext();
    GlContext(const GlContext &) = delete;

private:
    void *mWindow = nullptr, *mContext = nullptr;
};

} // namespace Engine
