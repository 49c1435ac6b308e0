#include "table/CueBallPath.h"
#include <algorithm>

namespace Ordova {
using Engine::SphereTouch;
using Engine::Vector3;

CueBallPath::CueBallPath(GameType type) : mTable(TableData::Of(type)) {}

const std::vector<Vector3> &CueBallPath::Of(const std::vector<Vector3> &balls, int cueBall,
                                            const OrdovaNetwork::HitBallData &shot, double length) {
    constexpr double spacing = 0.25; // units between two places
    constexpr int mostSteps = 4000;
    mPath.clear();
    mTable.Place(balls);
    mTable.Strike(cueBall, shot);
    const Vector3 &place = mTable.Solver.Spheres[size_t(cueBall)].Position;
    const auto meets = [cueBall](const SphereTouch &touch) {
        return touch.Kind == SphereTouch::OfSpheres
                   ? touch.Sphere == cueBall || touch.Other == cueBall
                   : touch.Kind == SphereTouch::OfWall && touch.Sphere == cueBall;
    };
    for (int step = 0; step < mostSteps && length > 0 && !mTable.Solver.AtRest(); ++step) {
        mTable.Step();
        const auto touch = std::ranges::find_if(mTable.Solver.Touches, meets);
        const bool met = touch != mTable.Solver.Touches.end();
        if (mPath.empty()) {
            if (met && touch->Kind != SphereTouch::OfSpheres) break;
            if (met) mPath.push_back(place);
            continue;
        }
        const double way = Engine::Length(place - mPath.back());
        if (!met && way < spacing) continue;
        mPath.push_back(place);
        length = met ? 0 : length - way;
    }
    return mPath;
}

} // namespace Ordova
