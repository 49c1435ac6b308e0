#pragma once
#include "engine/ui/Image.h"

namespace Ordova {

// Rays behind the next control of the layout: a video or a gift waits there. They turn a little when they
// appear and now and then after that, for each turn costs power. They are gone while the control can't be
// used, and stand still while something lies on it.
class Shine : public Engine::Image {
public:
    void OnCreate() override { SetFile("rays.png"); }
    void OnEnable() override { mSeconds = 0; }
    void OnDraw(Engine::Painter &painter) override;

private:
    const Engine::Widget *Next() const;
    double mSeconds = 0; // since it appeared, while nothing lay on it
};

} // namespace Ordova
