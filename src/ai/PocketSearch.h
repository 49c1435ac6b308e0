#pragma once
#include "ai/PocketSight.h"
#include <functional>

namespace Ordova {

// Looks along many lines for pots, as somebody does who walks round the table: each pocket in a fan of lines
// that differ a little, so that one is found that passes the balls in between. Straight lines only; whether a
// shot really works, ShotTrial says.
class PocketSearch {
public:
    // Where the cue ball lies, or could be put, to send that ball on a line; back points from the ball away
    // from its pocket. None: the line can't be played.
    using CueBallFor = std::function<std::optional<Engine::Vector3>(const BallPlaces &balls, int ball,
                                                                    Engine::Vector3 back)>;

    explicit PocketSearch(GameType game, const PocketSight &sight);
    // All ways to meet that ball, the nearest pocket first, and of each the straight line, then those on both
    // sides.
    std::vector<AgentTargetData> GetTargets(const BallPlaces &balls, int ball, const CueBallFor &from) const;

private:
    // Does the ball drop that way, without touching anything before?
    bool IsDirectlyPocketable(const BallPlaces &balls, int ball, const TableGeometry::Pocket &pocket,
                              Engine::Vector3 way) const;
    bool CanHitFromSpecificPosition(const BallPlaces &balls, int ball, Engine::Vector3 cueBall,
                                    Engine::Vector3 target) const;

    const TableGeometry &mTable;
    const std::vector<TableGeometry::Pocket> mPockets;
    const PocketSight &mSight; // must outlive this
};

} // namespace Ordova
