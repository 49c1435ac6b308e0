#pragma once
#include "table/CueStroke.h"
#include "table/CushionResponse.h"
#include "table/SlowBallBrake.h"
#include <memory>

namespace Ordova {

// A table without a scene: plays shots exactly as the match does, some thousand times faster than real time.
// For computer players, who try shots out, and for tests. Copies are cheap and independent.
class TableSimulation {
public:
    Engine::SphereSolver Solver; // its spheres are the balls

    explicit TableSimulation(const TableData &table); // racked for the start

    // At rest, in place of all that were there. Clear a sphere's InPlay for a ball that is off the table.
    void Place(const std::vector<Engine::Vector3> &balls);
    void Strike(int ball, const OrdovaNetwork::HitBallData &shot);
    void Step();
    double Play(double longest = 60); // until all balls rest; answers after how many seconds

    // The trigger box that took the ball: the pocket's number, 0 off the table; -1 while it is in play.
    int TakenBy(int ball) const { return mTakenBy[ball]; }

private:
    const TableData *mTable; // must outlive this
    std::shared_ptr<const CushionResponse> mResponse;
    std::vector<SlowBallBrake> mBrakes;
    std::vector<int> mTakenBy;
};

} // namespace Ordova
