#include "challenges/StepPicture.h"
#include "challenges/ChallengeData.h"
#include "foundation/ui/StepTable.h"
#include "table/TableGeometry.h"

namespace Ordova {
inline namespace UI {

static const char *ColourOf(int id, GameType game) {
    if (id == 0) return "white";
    if (IsPocketless(game)) return id == 1 ? "yellow" : "red";
    constexpr int firstColour = 16; // of snooker, by V2Ball::ID
    static constexpr const char *colours[] = {"black", "blue", "brown", "green", "pink", "yellow"};
    return id < firstColour ? "red" : colours[id - firstColour];
}

void ShowStep(StepTable &table, const ChallengeStepData &step, GameType game) {
    const TableGeometry &shape = TableGeometry::Of(game);
    const double length = shape.Length + 2 * shape.RailWidth, width = shape.Width + 2 * shape.RailWidth;
    const double larger = IsPocketless(game) ? 3 : 2.2;
    table.SetFile(IsPocketless(game) ? "challenges/table-carom.jpg"
                  : IsPool(game)     ? "challenges/table-pool.jpg"
                                     : "challenges/table-snooker.jpg");
    table.BallSize = 2 * shape.BallRadius / length * larger;
    table.Balls.clear();
    for (const auto &[id, place] : step.BallPositions)
        table.Balls.push_back({{place.x / length + 0.5, 0.5 - place.z / width},
                               IsPool(game) ? id : 0,
                               ColourOf(IsPool(game) ? 0 : id, game)});
}

} // namespace UI
} // namespace Ordova
