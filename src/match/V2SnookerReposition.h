#pragma once
#include "match/BallInHand.h"

namespace Ordova {

// Ball in hand in snooker: in the D. In six-red snooker anywhere, after too many fouls in a row.
class V2SnookerReposition : public BallInHand {
public:
    void SelectRepositionArea(bool isAnywhere) {
        SelectArea(isAnywhere ? PlacingArea::Kind::Anywhere : PlacingArea::Kind::D);
    }
};

} // namespace Ordova
