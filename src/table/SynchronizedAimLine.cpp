#include "table/SynchronizedAimLine.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/render/MeshRenderer.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableGeometry.h"
#include "table/TableLayers.h"
#include "table/TableMatch.h"

namespace Ordova {
using Engine::Vector3;

void SynchronizedAimLine::Initialize(TableMatch &match) {
    mDefaultAimLaneScale = QuadScaleTransform->Transform.LocalScale;
    QuadRenderer->Pattern.x = 1;        // fades towards its end
    QuadRenderer->Material->Order = -1; // below the balls
    mMatch = match;
    match.RenderScaleUpdated.Add(this, &SynchronizedAimLine::OnRenderScaleUpdated);
}

void SynchronizedAimLine::OnDestroy() {
    if (mMatch) mMatch->RenderScaleUpdated.Remove(this);
}

void SynchronizedAimLine::OnRenderScaleUpdated(double multiplier) {
    RenderedLine->Find<SynchronizedRenderObject>()->Initialize(
        *SimulatedLine, SynchronizedRenderObject::SynchronizationMode::World, multiplier);
}

void SynchronizedAimLine::DrawQuad(Vector3 position, Vector3 direction, double alpha) {
    constexpr double AboveCloth = 0.05; // units
    static const Engine::ShaderProperty Color("_Color");
    SimulatedLine->Transform.SetRotation(Engine::LookRotation({-direction.z, 0, direction.x}));
    SimulatedLine->Transform.SetPosition(position - Vector3(0, mMarkerRadius - AboveCloth, 0));
    QuadRenderer->Material->Set(Color, Engine::Vector4(QuadColor, 4 * alpha));
    TrimAtTableBorder(position, direction);
    RenderedLine->Find<SynchronizedRenderObject>()->GetUpdatedPosition(); // its turn in this frame is over
    QuadRenderer->SetEnabled(true);
}

void SynchronizedAimLine::DisableRenderer() {
    QuadRenderer->SetEnabled(false);
    SimulatedLine->Transform.SetPosition({0, -1, 0});
}

double SynchronizedAimLine::GetFactor(int statCount) {
    return std::clamp(statCount, 1, 10) / 10.;
}

void SynchronizedAimLine::UpdateHelperStat(int statCount) {
    mCurrentPlayerHelperStat = statCount;
    const double f = GetFactor(statCount);
    QuadScaleTransform->Transform.LocalScale = {f * mDefaultAimLaneScale.x - 2.8 / (5 * f), 1,
                                                f * mDefaultAimLaneScale.z};
}

void SynchronizedAimLine::TrimAtTableBorder(Vector3 position, Vector3 direction) {
    using Scene = Engine::PhysicsScene;
    const auto hits = World().Get<Scene>().RayCast(
        position, direction, 100, Scene::Layer(TableLayers::Borders) | Scene::Layer(TableLayers::Frame));
    const auto pocket = TableGeometry::Of(mMatch->TheGameType).PocketAhead(position, direction);
    if (hits.empty() && !pocket) return;
    const double free = hits.empty() ? pocket->Distance : hits.front().Distance;
    UpdateHelperStat(mCurrentPlayerHelperStat);
    double &length = QuadScaleTransform->Transform.LocalScale.x;
    length = std::min(std::max(length, -1.), free) + 1.5;
}

void SynchronizedAimLine::SetItemModifier(int statCount) {
    const double f = GetFactor(statCount);
    mModifiedAimLaneScale = {f * mDefaultAimLaneScale.x, 1, f * mDefaultAimLaneScale.z};
    UpdateHelperStat(statCount);
    SetDefaultAimLane();
}

void SynchronizedAimLine::SetDefaultAimLane() {
    QuadScaleTransform->Transform.LocalScale = mModifiedAimLaneScale;
}

void SynchronizedAimLine::ExtendAimLane() {
    QuadScaleTransform->Transform.LocalScale = mDefaultAimLaneScale;
}

} // namespace Ordova
