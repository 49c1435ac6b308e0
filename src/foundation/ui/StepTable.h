#pragma once
#include "engine/ui/Image.h"
#include <vector>

namespace Ordova {

// A table from above, with balls on it: `steptable` in a layout. They are drawn larger than they are, so that
// they can be told apart on a small card.
class StepTable : public Engine::Image {
public:
    struct Ball {
        Engine::Vector2 Place{0}; // share of the table, from its upper left corner
        int Number = 0;           // on a pool ball
        const char *Colour = "";  // the look of another one
    };
    std::vector<Ball> Balls;
    double BallSize = 0; // share of the table's width

    void OnDraw(Engine::Painter &painter) override;
};

} // namespace Ordova
