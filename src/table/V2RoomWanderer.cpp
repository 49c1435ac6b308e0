#include "table/V2RoomWanderer.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "table/V2CameraManager.h"

namespace Ordova {
inline namespace UI {
using namespace Engine;

void V2RoomWanderer::OnCreate() {
    auto *cameras = World().FindComponent<V2CameraManager>();
    cameras->RegisterCamera(V2CameraType::WanderCam, *WanderCam);
    cameras->RWander = this;
}

void V2RoomWanderer::StartWandering() {
    if (Spots.empty()) return;
    Transform &camera = WanderCam->Object().Transform;
    camera.SetPosition(Spots[0]->Transform.Position());
    camera.SetRotation(Spots[0]->Transform.Rotation());
    mIsWandering = true;
    mSpotIndex = 0;
    NextSpot();
}
void V2RoomWanderer::NextSpot() {
    mFromPosition = WanderCam->Object().Transform.Position();
    mFromRotation = WanderCam->Object().Transform.Rotation();
    mSpotIndex = (mSpotIndex + 1) % Spots.size();
    mProgress = 0;
}
void V2RoomWanderer::OnFrame() {
    if (!mIsWandering) return;
    const double share = AnimCurve(mProgress);
    const Transform &spot = Spots[mSpotIndex]->Transform;
    WanderCam->Object().Transform.SetPosition(Lerp(mFromPosition, spot.Position(), share));
    WanderCam->Object().Transform.SetRotation(Slerp(mFromRotation, spot.Rotation(), share));
    mProgress += World().FrameTime() * WanderSpeed;
    if (mProgress > 1) NextSpot();
}

} // namespace UI
} // namespace Ordova
