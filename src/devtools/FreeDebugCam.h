#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"

namespace Ordova {

// Flies through the room of a match, for pictures and a close look. While it is on, the player's hands steer
// it and not the cue.
//
//     mouse, pressed: look       W A S D: fly           left, right: turn steadily
//     wheel: mouse speed         B N: faster, slower    F G: wider, narrower
//     1 to 4: size of pictures   P: take one            comma: the next discipline's table
class FreeDebugCam : public VantikBehaviour {
public:
    static constexpr int AfterOrder = 100; // when all others are done with the cameras

    double MouseXspeed = 1, MouseYspeed = 1, ForwardSpeed = 1, StrafeSpeed = 1, MacroSpeed = 1;

    static FreeDebugCam &Make(V2VantikGameManager &match); // off
    void Toggle();
    bool IsOn() const;

    void OnStart() override;
    void OnFrame() override;
    void OnAfterFrame() override;
    void OnDestroy() override;

private:
    static void GiveHandsBack(bool toMatch);
    void ChooseQuality();
    void ChangeTable();
    void Look();
    void Zoom();
    void Move();
    void ChangeSpeeds();
    void TakePicture() const;

    Engine::Ref<V2VantikGameManager> mGameManager;
    double mMouseXspeed = 1, mMouseYspeed = 1, mForwardSpeed = 1, mStrafeSpeed = 1;
    double mX = 0, mY = 0; // yaw and pitch, degrees
    int mScreenShotQuality = 0, mTableCounter = 0;
};

} // namespace Ordova
