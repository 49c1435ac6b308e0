#pragma once
#include "engine/ui/Widget.h"

namespace Ordova {

// The cue ball with the point where the cue will strike. The look "large" adds the guides to aim by.
class SpinBall : public Engine::Widget {
public:
    // Of the dot, in canvas units from the middle: right and up. Radius is how far the ball's edge is.
    Engine::Vector2 Dot{0};
    double Radius() const;
    static constexpr double Dish = 14; // that the small one lies in: how far it reaches beyond the ball

    void OnDraw(Engine::Painter &painter) override;

private:
    bool IsLarge() const { return Bounds().Width > 300; }
};

} // namespace Ordova
