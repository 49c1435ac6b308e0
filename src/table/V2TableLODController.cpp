#include "table/V2TableLODController.h"
#include "engine/render/DetailLevels.h"
#include "foundation/SettingsManager.h"
#include "table/V2CameraManager.h"

namespace Ordova {
void V2TableLODController::InitReferences(SettingsManager &settingsManager, V2CameraManager &cameraManager) {
    mSettingsManager = &settingsManager;
    settingsManager.VideoSettingsChanged.Add(this, &V2TableLODController::UpdateTableLod);
    cameraManager.OnCameraModeChanged.Add(this, &V2TableLODController::OnCameraModeChanged);
}
void V2TableLODController::UpdateTableLod() {
    mSettingsManager->VideoSettings() < 1 ? ForceLowDetail() : ForceHighDetail();
}
void V2TableLODController::OnCameraModeChanged(V2CameraType type) {
    type == V2CameraType::TopCam ? ForceLowDetail() : UpdateTableLod();
}
void V2TableLODController::Force(int level) {
    for (const auto &group : LodGroups) group->Force(level);
}
} // namespace Ordova
