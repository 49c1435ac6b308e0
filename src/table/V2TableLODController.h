#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include "table/V2CameraType.h"
#include <vector>

namespace Engine {
class DetailLevels;
}
namespace Ordova {

// Chooses how finely the table is drawn: as the video setting says, but always coarsely from above.
class V2TableLODController : public VantikBehaviour {
public:
    std::vector<Engine::Ref<Engine::DetailLevels>> LodGroups;

    void InitReferences(SettingsManager &settingsManager, V2CameraManager &cameraManager);
    void UpdateTableLod();
    void ForceLowDetail() { Force(3); }
    void ForceHighDetail() { Force(0); }

private:
    void OnCameraModeChanged(V2CameraType type);
    void Force(int level);
    SettingsManager *mSettingsManager = nullptr;
};

} // namespace Ordova
