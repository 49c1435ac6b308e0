#pragma once
#include "match/BallInHand.h"

namespace Ordova {
inline namespace UI {

// Ball in hand in eight-ball and nine-ball: behind the head string before a break, anywhere after a foul.
class V2EightballReposition : public BallInHand {
public:
    void SelectBreakArea() { SelectArea(PlacingArea::Kind::Head); }
    void SelectFreeArea() { SelectArea(PlacingArea::Kind::Anywhere); }
};

} // namespace UI
} // namespace Ordova
