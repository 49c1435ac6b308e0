#include "table/V2TransparentDecoration.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "table/TableMatch.h"
#include "table/V2CameraManager.h"

namespace Ordova {
using namespace Engine;

double V2TransparentDecoration::IsInTheWay() const {
    if (!mMatch || !mMatch->IsGameStarted || !mMatch->IsSomebodyHereToPlay()) return 0;
    const Camera *camera = mMatch->GameCameraManager->GetCurrentCamera();
    return camera ? InverseLerp(LampBottom - FadesFrom, LampBottom - GoneFrom,
                                camera->Object().Transform.Position().y)
                  : 0;
}
void V2TransparentDecoration::OnFrame() {
    static const ShaderProperty color("_Color");
    if (!mMatch) mMatch = World().FindComponent<TableMatch>();
    const double before = mTransparency, inTheWay = IsInTheWay();
    mTransparency =
        std::max(inTheWay, MoveTowards(mTransparency, inTheWay, World().FrameTime() / FadeInSeconds));
    if (mTransparency == before) return;
    TransparentTableLampMat->Set(color, glm::mix(OpaqueColor, TransColor, mTransparency));
    TableLampLod0->Material = mTransparency > 0 ? TransparentTableLampMat : DefaultTableLampMat;
    TableLampLod0->Visible = mTransparency < 1;
    Glow->WidthMultiplier = 1 - mTransparency;
}
} // namespace Ordova
