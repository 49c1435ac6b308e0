#include "table/V2TransparentDecoration.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "table/TableMatch.h"
#include "table/V2CameraManager.h"

namespace Ordova {
using namespace Engine;

bool V2TransparentDecoration::IsInTheWay() const {
    if (!mMatch || !mMatch->IsGameStarted || !mMatch->IsSomebodyHereToPlay()) return false;
    const Camera *camera = mMatch->GameCameraManager->GetCurrentCamera();
    return camera && camera->Object().Transform.Position().y > LampBottom - Headroom;
}
void V2TransparentDecoration::OnFrame() {
    static const ShaderProperty color("_Color");
    if (!mMatch) mMatch = World().FindComponent<TableMatch>();
    const double before = mTransparency;
    mTransparency = IsInTheWay() ? MoveTowards(mTransparency, 1, World().FrameTime() / FadeOutSeconds)
                                 : MoveTowards(mTransparency, 0, World().FrameTime() / FadeInSeconds);
    if (mTransparency == before) return;
    TransparentTableLampMat->Set(color, glm::mix(OpaqueColor, TransColor, mTransparency));
    TableLampLod0->Material = mTransparency > 0 ? TransparentTableLampMat : DefaultTableLampMat;
    TableLampLod0->Visible = mTransparency < 1;
    Glow->WidthMultiplier = 1 - mTransparency;
}
} // namespace Ordova
