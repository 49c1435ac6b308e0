#pragma once
#include "table/TableSimulation.h"

namespace Ordova {

// Tells where the cue ball will go after it has met another ball: plays the shot on a table of its own.
class CueBallPath {
public:
    explicit CueBallPath(GameType type);

    // From the place where they meet on, over so many units, but no farther than to the next ball or cushion.
    // Places are those of the ball's middle. Empty if the shot doesn't reach a ball. Cheap enough for every
    // frame.
    const std::vector<Engine::Vector3> &Of(const std::vector<Engine::Vector3> &balls, int cueBall,
                                           const OrdovaNetwork::HitBallData &shot, double length);

private:
    TableSimulation mTable;
    std::vector<Engine::Vector3> mPath;
};

} // namespace Ordova
