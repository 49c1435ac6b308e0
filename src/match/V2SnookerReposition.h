#pragma once
#include "match/BallInHand.h"

namespace Ordova {

// Ball in hand in snooker: in the D, the half circle behind the baulk line. In six-red snooker anywhere,
// after too many fouls in a row.
class V2SnookerReposition : public BallInHand {
public:
    void SelectRepositionArea(); // by the judge; counts the offender's fouls anew

    bool IsBreakRepositionArea() const { return mIsD; }
    Engine::Vector3 PivotPoint() const { return mPivot; } // the D's centre, on the baulk line
    double PivotRadius() const { return mPivotRadius; }
    bool Confine(Engine::Vector3 &place) const override;

private:
    Engine::Vector3 mPivot{0};
    double mPivotRadius = 0;
    bool mIsD = true;
};

} // namespace Ordova
