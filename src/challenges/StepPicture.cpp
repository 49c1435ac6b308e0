#include "challenges/StepPicture.h"
#include "challenges/ChallengeData.h"
#include "foundation/ui/StepTable.h"
#include "table/TableGeometry.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

static const char *ColourOf(int id, GameType game) {
    if (id == 0) return "white";
    if (IsPocketless(game)) return id == 1 ? "yellow" : "red";
    constexpr int firstColour = 16; // of snooker, by V2Ball::ID
    static constexpr const char *colours[] = {"black", "blue", "brown", "green", "pink", "yellow"};
    return id < firstColour ? "red" : colours[id - firstColour];
}

// How much larger than life its balls can be drawn before they hide each other.
static double RoomFor(const ChallengeStepData &step, double ballRadius) {
    constexpr double overlap = 1.2, least = 1.5;
    double closest = 100;
    for (const auto &[id, place] : step.BallPositions)
        for (const auto &[other, otherPlace] : step.BallPositions)
            if (other != id) closest = std::min(closest, Engine::Length(place - otherPlace));
    return std::max(least, closest / (2 * ballRadius) * overlap);
}

void ShowStep(StepTable &table, const ChallengeStepData &step, GameType game, bool isSmall) {
    const TableGeometry &shape = TableGeometry::Of(game);
    const double length = shape.Length + 2 * shape.RailWidth, width = shape.Width + 2 * shape.RailWidth;
    const double most = IsPocketless(game) ? 3 : isSmall ? 3.4 : 2.2;
    table.SetFile(IsPocketless(game) ? "challenges/table-carom.jpg"
                  : IsPool(game)     ? "challenges/table-pool.jpg"
                                     : "challenges/table-snooker.jpg");
    table.BallSize = 2 * shape.BallRadius / length * std::min(most, RoomFor(step, shape.BallRadius));
    table.Balls.clear();
    for (const auto &[id, place] : step.BallPositions)
        table.Balls.push_back({{place.x / length + 0.5, 0.5 - place.z / width},
                               IsPool(game) ? id : 0,
                               ColourOf(IsPool(game) ? 0 : id, game)});
}

} // namespace UI
} // namespace Ordova
