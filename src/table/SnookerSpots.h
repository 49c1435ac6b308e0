#pragma once
#include "engine/math/Math.h"
#include <span>
#include <vector>

namespace Ordova {

// Where the colours of snooker go that have to come back.
struct SnookerSpots {
    struct Colour {
        int Value; // 2 to 7
        Engine::Vector3 Spot;
        bool IsDue = false; // to be put back now
    };
    double BallRadius, TopCushion; // TopCushion: x of its nose

    // A place for each colour, in their order; only the due ones' are changed. A colour whose own spot is
    // free goes there. Of the others, the most valuable takes the most valuable free spot first; without one
    // a colour goes as near to its own spot as it can, straight towards the top cushion, or, if there is no
    // room, away from it. Never onto a ball.
    std::vector<Engine::Vector3> Assign(std::span<const Colour> colours,
                                        std::vector<Engine::Vector3> lyingBalls) const;

private:
    bool IsFree(Engine::Vector3 place, const std::vector<Engine::Vector3> &taken) const;
    Engine::Vector3 Near(Engine::Vector3 spot, const std::vector<Engine::Vector3> &taken) const;
};

} // namespace Ordova
