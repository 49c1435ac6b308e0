#pragma once
#include "engine/ui/Image.h"

namespace Ordova {

// Rays that turn behind the next control of the layout: a video or a gift waits there. They are gone while it
// can't be used, and stand still while something lies on it.
class Shine : public Engine::Image {
public:
    void OnCreate() override { SetFile("rays.png"); }
    void OnDraw(Engine::Painter &painter) override;

private:
    const Engine::Widget *Next() const;
    double mTurned = 0; // degrees
};

} // namespace Ordova
