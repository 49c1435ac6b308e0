#pragma once
#include <memory>

namespace Engine {
class Interface;
class Renderer;

// Draws the interface over every picture of the scene. Make it after the renderer; a context is current.
class InterfaceRenderer {
public:
    InterfaceRenderer(Interface &interface, Renderer &renderer);
    ~InterfaceRenderer();

private:
    struct System;
    std::unique_ptr<System> mSystem;
};

} // namespace Engine
