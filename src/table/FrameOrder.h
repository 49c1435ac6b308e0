#pragma once

namespace Ordova {

// In which order a table's after-frame hooks run, so that nothing on the screen lags a frame behind: write
// `static constexpr int AfterOrder = FollowOrder;` in the class.
enum FrameOrder {
    OrbitOrder = 10,  // orbit controllers place the cue and its camera
    FollowOrder = 20, // drawn objects copy their simulated sources
    AimOrder = 30,    // the aim line is predicted and laid out
    CameraOrder = 40, // focus and spectator cameras
    ShadowOrder = 50
};

} // namespace Ordova
