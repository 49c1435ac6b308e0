#pragma once
#include "engine/math/Math.h"

namespace Ordova {

// What the view from above leaves free for the match's controls: units of the canvas.
struct TopViewMargins {
    double Above = 212, Below = 24, Side = 216;

    // On a long phone the match's words have room beside the table, which is larger for it.
    static bool HasRoomBeside(double aspect);
    static TopViewMargins On(double aspect);
};

struct TopViewFrame {
    double OrthographicSize = 1; // half the height that is seen, metres
    double ShiftUp = 0;          // how far the camera stands towards the screen's upper edge, metres
};

// The largest view of a table that lies wholly between the controls, on a screen of this width by height.
// halfSize reaches to the outer edge of its rails: along and across the table, in metres.
TopViewFrame FitTopView(Engine::Vector2 halfSize, double aspect);

} // namespace Ordova
