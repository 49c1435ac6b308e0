#include "table/V2TransparentDecoration.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "match/V2PlayerManager.h"
#include "match/V2VantikGameManager.h"
#include "table/V2CameraManager.h"

namespace Ordova {
using namespace Engine;

bool V2TransparentDecoration::IsInTheWay() const {
    if (!mGameManager || !mGameManager->IsGameStarted ||
        !mGameManager->GamePlayerManager->IsSomebodyHereToPlay())
        return false;
    const Camera *camera = mGameManager->GameCameraManager->GetCurrentCamera();
    return camera && camera->Object().Transform.Position().y > LampBottom - Headroom;
}
void V2TransparentDecoration::OnFrame() {
    static const ShaderProperty color("_Color");
    if (!mGameManager) mGameManager = World().FindComponent<V2VantikGameManager>();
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
