#include "table/SynchronizedCollisionMarker.h"
#include "engine/render/SphereRenderer.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableMatch.h"
#include "table/look/TableLook.h"

namespace Ordova {
using Engine::Vector3;

void SynchronizedCollisionMarker::Initialize(TableMatch &match) {
    mMatch = match;
    Engine::SceneObject &drawn = RenderedMarker->gameObject();
    mSyncedRenderer = DressGhostBall(drawn);
    mInvalidSign = drawn.Children().front();
    match.RenderScaleUpdated.Add(this, &SynchronizedCollisionMarker::OnRenderScaleUpdated);
    RenderedMarker->Initialize(*SimulatedMarker, SynchronizedRenderObject::SynchronizationMode::World,
                               match.RenderScaleMultiplier());
}

void SynchronizedCollisionMarker::OnDestroy() {
    if (mMatch) mMatch->RenderScaleUpdated.Remove(this);
}

void SynchronizedCollisionMarker::OnRenderScaleUpdated(double multiplier) {
    RenderedMarker->UpdateMultiplier(multiplier);
}

void SynchronizedCollisionMarker::Draw(Vector3 position, const Engine::SceneObject &drawnCueBall,
                                       bool isEnabled) {
    static const Engine::ShaderProperty Color("_Color");
    mInvalidSign->SetActive(!isEnabled);
    SimulatedMarker->Transform.SetPosition(position);
    mSyncedRenderer->Material->Set(Color, isEnabled ? EnabledColor : DisabledColor);
    mSyncedRenderer->Object().Transform.LocalRotation = drawnCueBall.Transform.LocalRotation;
    if (const auto *worn = drawnCueBall.Find<Engine::SphereRenderer>()) {
        mSyncedRenderer->Color = worn->Color;
        mSyncedRenderer->Pattern = worn->Pattern;
    }
    RenderedMarker->gameObject().SetActive(true);
}

void SynchronizedCollisionMarker::DisableRenderers() {
    if (RenderedMarker) RenderedMarker->gameObject().SetActive(false);
}

void SynchronizedCollisionMarker::SetSimulatedMarkerScale(Vector3 scale) {
    SimulatedMarker->Transform.LocalScale = scale;
}

} // namespace Ordova
