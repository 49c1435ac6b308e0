#include "match/V2SnookerReposition.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/SnookerRules.h"
#include "table/TableData.h"
#include <algorithm>

namespace Ordova {
using Engine::Vector3;

void V2SnookerReposition::SelectRepositionArea() {
    const TableData &table = TableData::Of(Match().TheGameType);
    const auto spot = [&](const char *name) {
        return std::ranges::find(table.Balls, name, [](const auto &ball) { return ball.first; })->second;
    };
    mPivot = spot("BrownBall");
    mPivotRadius = Engine::Length(spot("YellowBall") - mPivot); // yellow and green mark the D's ends

    mIsD = !Match().SnookerJudge->IsFreeReposition();
    if (mIsD) {
        SelectArea({{mPivot.x - mPivotRadius, -mPivotRadius}, {mPivot.x, mPivotRadius}}, mPivot, true);
        return;
    }
    const double end = table.Geometry.Length / 2 - Radius(), side = table.Geometry.Width / 2 - Radius();
    SelectArea({{-end, -side}, {end, side}}, mPivot, false);
}

bool V2SnookerReposition::Confine(Vector3 &place) const {
    if (!mIsD) return BallInHand::Confine(place);
    Vector3 away = place - mPivot;
    const bool inside = Engine::Length(away) <= mPivotRadius + Radius() && away.x <= Radius();
    away.x = std::min(away.x, 0.);
    if (const double length = Engine::Length(away); length > mPivotRadius) away *= mPivotRadius / length;
    place = mPivot + away;
    return inside;
}

} // namespace Ordova
