#include "table/V2CameraType.h"

namespace Ordova {
inline namespace UI {

const char *NameOf(V2CameraType type) {
    static const char *const names[] = {"NoCam",         "FixedCueCam",        "FreeCueCam",
                                        "TopCam",        "TargetBallFocusCam", "SideCam",
                                        "TournamentCam", "WanderCam"};
    return names[int(type)];
}
const char *NameOf(V2CamManagerState state) {
    static const char *const names[] = {"None", "Aim", "Spectate", "Reposition", "Wander"};
    return names[int(state)];
}

} // namespace UI
} // namespace Ordova
