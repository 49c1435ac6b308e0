#include "table/SynchronizedOrbiter.h"
#include "engine/render/Camera.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableMatch.h"
#include "table/V2MouseOrbiter.h"

namespace Ordova {
void SynchronizedOrbiter::Initialize(TableMatch &match) {
    match.RenderScaleUpdated.Add(this, &SynchronizedOrbiter::Follow);
}
void SynchronizedOrbiter::Follow(double scaleMultiplier) {
    RenderedCamera->Object().Find<SynchronizedRenderObject>()->Initialize(
        SimulatedCamera->Object(), SynchronizedRenderObject::SynchronizationMode::Camera, scaleMultiplier);
}
} // namespace Ordova
