#include "table/SynchronizedAimLine.h"
#include "engine/core/World.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/render/LineRenderer.h"
#include "table/TableGeometry.h"
#include "table/TableLayers.h"
#include "table/TableMatch.h"

namespace Ordova {
using Engine::Vector3;

void SynchronizedAimLine::Draw(Vector3 from, Vector3 direction, double alpha) {
    Draw({from, from + direction * LengthUpTo(FreeWay(from, direction))}, alpha);
}
void SynchronizedAimLine::Draw(const std::vector<Vector3> &way, double alpha) {
    Line->Points = way;
    for (Vector3 &place : Line->Points) place *= mMatch->RenderScaleMultiplier();
    Line->StartWidth = Line->EndWidth = Engine::Lerp(ThinnestWidth, FullWidth, GetFactor(mHelperStat));
    Line->StartColor.a = Line->EndColor.a = 4 * alpha;
    Line->SetEnabled(true);
}
void SynchronizedAimLine::DisableRenderer() {
    Line->SetEnabled(false);
}

double SynchronizedAimLine::GetFactor(int statCount) {
    return std::clamp(statCount, 1, 10) / 10.;
}
double SynchronizedAimLine::LengthUpTo(double free) const {
    constexpr double inBall = 1.5; // it starts in the middle of a ball
    const double f = GetFactor(mHelperStat);
    return std::min(std::max(f * FullLength - 0.56 / f, -1.), free) + inBall;
}
double SynchronizedAimLine::FreeWay(Vector3 from, Vector3 direction) const {
    using Scene = Engine::PhysicsScene;
    const auto hits = World().Get<Scene>().RayCast(
        from, direction, 100, Scene::Layer(TableLayers::Borders) | Scene::Layer(TableLayers::Frame));
    if (!hits.empty()) return hits.front().Distance;
    const auto pocket = TableGeometry::Of(mMatch->TheGameType).PocketAhead(from, direction);
    return pocket ? pocket->Distance : FullLength;
}

} // namespace Ordova
