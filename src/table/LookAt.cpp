#include "table/LookAt.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"

namespace Ordova {
using namespace Engine;

void LookAt::ImmediateLook() {
    CameraLerpActive = false;
    if (Target) transform().LookAt(Target->Transform.Position());
}
void LookAt::SetPosition(Vector3 position) {
    transform().SetPosition(position + Vector3(0, Height, 0));
}
void LookAt::OnStep() {
    if (!Target || !camera()->Enabled()) return;
    const Vector3 way = Target->Transform.Position() - transform().Position();
    if (Length(way) <= 0.001) return;
    const double share = CameraLerpActive ? Speed * World::StepLength * 0.5 : 1;
    transform().SetRotation(Slerp(transform().Rotation(), LookRotation(way), share));
    CameraLerpActive = true;
}

} // namespace Ordova
