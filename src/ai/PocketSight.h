#pragma once
#include "ai/AgentTargetData.h"
#include "ai/ShotTrial.h"

namespace Ordova {

// What a look at the table tells about pots: which balls can go where, and how easily. Straight lines only;
// whether a shot really works, ShotTrial says. The cue ball is the first of the balls.
class PocketSight {
public:
    static constexpr double WidestCut = 80; // degrees

    explicit PocketSight(GameType game);

    // All ways from there to pot one of those balls, the easiest first.
    std::vector<AgentTargetData> GetTargets(const BallPlaces &balls, Engine::Vector3 cueBall,
                                            BallSet allowed) const;
    // The same for a cue ball that may lie anywhere: straight behind the ball.
    std::vector<AgentTargetData> GetTargetsInHand(const BallPlaces &balls, BallSet allowed) const;
    // The ball that the cue ball would meet first that way, and after how many units; -1: a cushion.
    struct Contact {
        int Ball = -1;
        double Distance = 1e9;
    };
    Contact FirstContact(const BallPlaces &balls, Engine::Vector3 cueBall, Engine::Vector3 direction) const;
    // Can a ball roll there without touching another, except these?
    bool IsWayFree(const BallPlaces &balls, Engine::Vector3 from, Engine::Vector3 to, BallSet except) const;

private:
    std::optional<AgentTargetData> Line(const BallPlaces &balls, int ball, size_t pocket) const;

    const TableGeometry &mTable;
    const std::vector<TableGeometry::Pocket> mPockets;
};

} // namespace Ordova
