#include "match/PlacingArea.h"
#include "table/TableData.h"
#include <algorithm>

namespace Ordova {
using Engine::Vector3;

PlacingArea::PlacingArea(GameType game, Kind kind)
    : mKind(kind), mBallRadius(TableGeometry::Of(game).BallRadius) {
    const TableData &table = TableData::Of(game);
    const double end = table.Geometry.Length / 2 - mBallRadius, side = table.Geometry.Width / 2 - mBallRadius;
    const double headString = -table.Geometry.Length / 4;
    mBounds = {{-end, -side}, {kind == Kind::Head ? headString : end, side}};
    mStart = {kind == Kind::Head ? headString : 0, mBallRadius, 0};
    if (!IsSnooker(game)) return;
    mStart = table.Balls.at("BrownBall");
    if (kind != Kind::D) return;
    mRadiusOfD = Engine::Length(table.Balls.at("YellowBall") - mStart); // yellow and green mark the D's ends
    mBounds = {{mStart.x - mRadiusOfD, -mRadiusOfD}, {mStart.x, mRadiusOfD}};
}

bool PlacingArea::Confine(Vector3 &place) const {
    const Vector3 wanted = place;
    if (mKind != Kind::D) {
        place.x = std::clamp(place.x, mBounds.Min.x, mBounds.Max.x);
        place.z = std::clamp(place.z, mBounds.Min.y, mBounds.Max.y);
        return std::abs(wanted.x - place.x) <= mBallRadius && std::abs(wanted.z - place.z) <= mBallRadius;
    }
    Vector3 away = place - mStart;
    const bool isNear = Engine::Length(away) <= mRadiusOfD + mBallRadius && away.x <= mBallRadius;
    away.x = std::min(away.x, 0.);
    if (const double length = Engine::Length(away); length > mRadiusOfD) away *= mRadiusOfD / length;
    place = mStart + away;
    return isNear;
}

bool PlacingArea::Holds(Vector3 place) const {
    constexpr double rounding = 0.001; // of a place that travelled
    place.y = mStart.y;
    Vector3 inside = place;
    Confine(inside);
    return Engine::Length(inside - place) <= rounding;
}

} // namespace Ordova
