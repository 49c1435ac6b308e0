#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include "table/FrameOrder.h"
#include "table/TableTouch.h"

namespace Ordova {
inline namespace UI {

// Holds its object on a sphere round a target: two angles, a distance and an offset in the screen's plane.
// Drags of the first finger turn the angles, slowly once the aim line meets a ball. The match has two: one
// carries the cue camera, the other the cue, which takes its yaw from the first.
class V2MouseOrbiter : public VantikBehaviour {
public:
    static constexpr int AfterOrder = OrbitOrder;

    // A drag across the whole screen turns by Speed x Xspeed / 60 degrees, times the player's sensitivity.
    double Speed = 2800;
    double Xspeed = 0, Yspeed = 0;
    double PitchShare = 0.4;    // of Yspeed, always
    double PreciseShare = 0.08; // of Xspeed, once the aim line meets a ball
    // And then by a factor that falls with the distance from cue ball to target ball: from
    // SensitivityMultiplierMax at the near squared distance to SensitivityMultiplierMin at the far one, in
    // square metres.
    double SensitivityMultiplierMax = 5, SensitivityMultiplierMin = 0.5;
    double TargetBallDistanceMin = 0.25, TargetBallDistanceMax = 3;
    double FocusMultiplier = 1; // the focus camera lowers it while it is pulled in

    Engine::Ref<Engine::SceneObject> Target; // what it orbits; it rests without one
    Engine::Ref<V2MouseOrbiter> Leader;      // takes its yaw from that one, in the same frame
    double Distance = 27;                    // units
    double DefaultDistance = 27;
    double YminLimit = 10, YmaxLimit = 45; // degrees of pitch
    double LeastPitch = 0;                 // beyond these limits: how high it must stand for now
    double LeastSight = 0;                 // degrees at which it must at least look down on the target
    bool Lerp = false;                     // smooth distance and rotation
    double LerpSpeed = 20;                 // a second
    bool IsYRotationLocked = false;        // a lesson holds the pitch at 25 degrees

    bool EnableOrbit = true;    // drags turn the angles
    bool DistanceFollow = true; // orbits the target; else the place where the last shot was made
    Engine::Vector3 LastCueBallPos{0};

    void Initialize(TableMatch &match);
    double FirstDistance() const { return mFirstDistance; } // as it was created
    void ResetDistance() { Distance = mFirstDistance; }
    void ResetDistanceToDefault() { Distance = DefaultDistance; }

    void SetFixedCueCamLimits() { SetLimits(10, 45); }
    void SetFreeCueCamLimits() { SetLimits(5, 90); }
    void SetTargetBallFocusCamLimits() { SetLimits(19, 22); }
    void SetTopCameraLimits() { SetLimits(-360, 360); }
    double FixedLimit() const { return YminLimit; } // pins the pitch
    void SetFixedLimit(double pitch) { SetLimits(pitch, pitch); }

    double GetSyncOrbitX() const { return mX; } // yaw, degrees
    double GetSyncOrbitY() const { return mY; } // pitch
    void SyncOrbitX(double yaw) { mX = yaw; }
    void SyncOrbitY(double pitch) { mY = pitch; }
    void SetOffset(Engine::Vector2 offset) { mOffset = offset; } // of the orbit's centre: right, up; units
    void ResetOffset() { mOffset = Engine::Vector2(0); }

    static double ClampAngle(double angle, double min, double max);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnAfterFrame() override;

private:
    void SetLimits(double min, double max) { YminLimit = min, YmaxLimit = max; }
    void Drag();
    void TurnForLesson();
    double RiseOver(double pitch) const;
    double PreciseFactor(const Engine::SceneObject *ball) const;

    Engine::Ref<TableMatch> mMatch;
    double mX = 0, mY = 0, mFirstDistance = 0, mLerpedDistance = 0;
    double mSensitivity = 1, mPreciseSensitivity = 1;
    Engine::Vector2 mOffset{0};
    Engine::Quaternion mRotation = Engine::NoRotation;
    FingerMotion mFinger; // a swipe leaves the target ball behind
};

} // namespace UI
} // namespace Ordova
