#include "table/TableMatch.h"
#include "table/V2Ball.h"

namespace Ordova {

void TableMatch::SetRenderScaleMultiplier(double scale) {
    mRenderScaleMultiplier = scale;
    RenderScaleUpdated(scale);
}

std::vector<TableMatch::Ball> TableMatch::BallsOnTable() const {
    std::vector<Ball> found;
    for (const Ball &object : Balls)
        if (const auto *ball = object->Find<V2Ball>(); ball->ID >= 1 && ball->State() == BallState::OnTable)
            found.push_back(object);
    return found;
}

} // namespace Ordova
