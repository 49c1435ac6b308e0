#include "table/SynchronizedCollisionMarker.h"
#include "engine/render/SphereRenderer.h"
#include "match/V2VantikGameManager.h"
#include "table/SynchronizedRenderObject.h"
#include "table/look/TableLook.h"

namespace Ordova {
using Engine::Vector3;

void SynchronizedCollisionMarker::Initialize(V2VantikGameManager &gameManager) {
    mGameManager = gameManager;
    Engine::SceneObject &drawn = RenderedMarker->gameObject();
    DressGhostBall(drawn);
    mSyncedRenderer = drawn.Find<Engine::SphereRenderer>();
    mInvalidSign = drawn.Children().front();
    gameManager.RenderScaleUpdated.Add(this, &SynchronizedCollisionMarker::OnRenderScaleUpdated);
    RenderedMarker->Initialize(*SimulatedMarker, SynchronizedRenderObject::SynchronizationMode::World,
                               gameManager.RenderScaleMultiplier());
}

void SynchronizedCollisionMarker::OnDestroy() {
    if (mGameManager) mGameManager->RenderScaleUpdated.Remove(this);
}

void SynchronizedCollisionMarker::OnRenderScaleUpdated(double multiplier) {
    RenderedMarker->UpdateMultiplier(multiplier);
}

void SynchronizedCollisionMarker::Draw(Vector3 position, bool isEnabled) {
    static const Engine::ShaderProperty Color("_Color");
    mInvalidSign->SetActive(!isEnabled);
    SimulatedMarker->Transform.SetPosition(position);
    mSyncedRenderer->Material->Set(Color, isEnabled ? EnabledColor : DisabledColor);
    mSyncedRenderer->Visible = true;
    RenderedMarker->gameObject().SetActive(true);
}

void SynchronizedCollisionMarker::DisableRenderers() {
    if (RenderedMarker) RenderedMarker->gameObject().SetActive(false);
}

void SynchronizedCollisionMarker::SetSimulatedMarkerScale(Vector3 scale) {
    SimulatedMarker->Transform.LocalScale = scale;
}

} // namespace Ordova
