#include "table/SynchronizedRenderObject.h"
#include "engine/core/World.h"
#include "engine/physics/SphereBody.h"

namespace Ordova {
using namespace Engine;

void SynchronizedRenderObject::Initialize(SceneObject &source, SynchronizationMode mode,
                                          double renderScaleMultiplier) {
    Source = source;
    Mode = mode;
    RenderScaleMultiplier = renderScaleMultiplier;
    IsSynchronizing = true;
}
Vector3 SynchronizedRenderObject::GetUpdatedPosition() {
    Copy();
    return transform().Position();
}
void SynchronizedRenderObject::Copy() {
    if (!IsSynchronizing || !Source) return;
    const Transform &source = Source->Transform;
    Transform &own = transform();
    own.LocalRotation = source.LocalRotation;
    switch (Mode) {
    case SynchronizationMode::ScaleFromParent:
        own.LocalScale = source.LocalScale;
        own.LocalPosition = source.LocalPosition;
        break;
    case SynchronizationMode::World:
        own.LocalScale = source.LocalScale * RenderScaleMultiplier;
        [[fallthrough]];
    case SynchronizationMode::Camera: own.SetPosition(source.Position() * RenderScaleMultiplier); break;
    case SynchronizationMode::Ball: {
        const auto *body = Source->Find<SphereBody>();
        const Vector3 ahead = body ? body->Velocity() * World().Unstepped() : Vector3(0);
        own.LocalPosition = (source.LocalPosition + ahead) * RenderScaleMultiplier;
    }
    }
}
} // namespace Ordova
