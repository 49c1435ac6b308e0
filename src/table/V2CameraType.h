#pragma once

namespace Ordova {
inline namespace UI {

enum class V2CameraType {
    NoCam = 0,
    FixedCueCam = 1, // behind the cue, low
    FreeCueCam = 2,  // the same camera, free to rise
    TopCam = 3,
    TargetBallFocusCam = 4,
    SideCam = 5,
    TournamentCam = 6,
    WanderCam = 7 // the tour of the room before and after a match
};

enum class V2CamManagerState { None = 0, Aim = 1, Spectate = 2, Reposition = 3, Wander = 4 };

} // namespace UI
} // namespace Ordova
