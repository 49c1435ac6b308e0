#pragma once
#include "engine/core/Event.h"
#include "engine/math/Curve.h"
#include "foundation/VantikBehaviour.h"
#include "protocol/live/ShotRecords.h"
#include "table/Forward.h"
#include "table/FrameOrder.h"
#include "table/TableTouch.h"
#include <optional>

namespace Ordova {
class CueAutoAimer;
class SynchronizedRenderObject;
class V2AimHelper;
inline namespace UI {
class CueStickModelManager;
class V2MouseOrbiter;

// The cue stick of a match, simulated; RenderedCue is what players see. Its tip is its object's place, and it
// strikes along the forward axis. On the same object sit its orbit controller, which always places it behind
// the ball, the aim line's predictor and the automatic aim.
//
// EnableCue hands it to this device's player for one shot: it follows his aiming, the power bar and the spin
// control, until Hit makes the shot. The match alone switches it on and off. While it is disabled it shows
// the other player's pose (ApplyCueSync).
class V2Cue : public VantikBehaviour {
public:
    static constexpr int AfterOrder = FollowOrder;

    Engine::Ref<TableMatch> Match;
    Engine::Ref<Ordova::CueStickModelManager> CueStickModelManager;
    Engine::Ref<SynchronizedRenderObject> RenderedCue;
    Engine::Ref<Engine::SceneObject> CueHelp; // marks the point of the drawn cue ball that the tip will meet

    double MaxPower = 209;        // units a second, for a curve value of 1
    double MaxDistance = 6;       // units that a full pull takes the cue back
    double VerticalDownForce = 0; // height of every shot's direction
    double MarkerLimit = 0.25;    // units that the tip moves for a spin point of 1
    double MarkerBottomShift = 0; // units that the tip is always higher
    double MaxVerticalAngle = 30; // highest elevation, degrees
    double Clearance = 0.2;       // units that it keeps above the rails and balls that it reaches over
    double CameraLower = 2;       // degrees by which the camera behind it may stand lower
    double LowerSpeed = 6;        // how fast it takes its elevation, a second
    double SyncLerpSpeed = 5;     // how fast a received pose is followed, a second
    // From above, the cue turns by this share of the finger's way round the ball, times the player's
    // sensitivity; by less once the aim line meets a ball.
    double TopCameraShare = 0.5, TopCameraPreciseShare = 0.184;
    double SyncUpdateRate = 1; // seconds between two poses that are sent
    // A shot is seen: the tip touches the ball in the picture in which it is made, while the ball still lies,
    // follows it up to so many units, and is gone after so many seconds.
    double FollowThrough = 2, GoneAfter = 0.25;
    double UsualPower = 0.4;       // fraction that the aim line goes by until some power is set
    double BreakStrength = 1.25;   // times the power at a full rack of pool: the whole body is behind it
    double LeastBreakToVary = 150; // units a second: harder breaks come out a little softer or harder
    double LeastBreakChange = 0.01, MostBreakChange = 0.25; // share of their power
    // Power fraction to share of MaxPower: fine control of soft shots.
    Engine::Curve AnimCurve{{{0, 0}, {0.1, 0.06}, {0.25, 0.21}, {0.5625, 0.5625}, {0.6875, 0.6875}, {1, 1}}};

    // Found when it is created.
    Engine::Ref<V2MouseOrbiter> CueOrbiter;
    Engine::Ref<V2AimHelper> AimHelperLine;
    Engine::Ref<CueAutoAimer> AutoAimer;

    Engine::Ref<V2CueBall> TheCueBall; // set by SetCueBallTarget
    // Where a shot would drive the ball: as long as the cosine of the cue's elevation. It is what the aim
    // line of the last picture showed.
    Engine::Vector3 ForceDirection{0};
    bool MouseAimEnabled = false;  // fingers on the table may aim; the interface switches it
    double DefaultHeightLimit = 0; // the resting elevation, degrees
    Engine::Event<> CueBallHit;    // a shot was applied to the cue ball
    Engine::Event<> CueDisabled;   // a pull that was under way is over

    void Init(); // once, by the match, after the render scale is known
    void SetCueBallTarget(V2CueBall &cueBall);
    void EnableCue();
    void DisableCue();
    void Strike(); // is seen to make a shot, whoever made it; disables it
    bool IsCueEnabled() const { return mIsCueEnabled; }
    bool IsReady() const;           // this device's player can set power and spin, and shoot
    void SetRenderers(bool render); // shows or hides cue and aim line; a cue that strikes stays

    void SetAimDistance(double powerFraction);      // pulls the cue back
    void SetAimPosition(Engine::Vector2 spinPoint); // moves the tip
    void Hit(double powerFraction);                 // the player lets go
    double PowerOf(double powerFraction) const;     // of a shot as the balls lie, units a second
    bool IsRackFull() const;                        // only the cue ball has been moved yet
    // The shot that he would make now, or the other player, whose pose is shown.
    OrdovaNetwork::HitBallData PlannedShot() const;
    void OnCueBallHit() { CueBallHit(); }

    void ApplyCueSync(const OrdovaNetwork::CueSyncData &pose); // the other player's, or the computer's
    const std::optional<OrdovaNetwork::CueSyncData> &ReceivedPose() const { return mReceivedPose; }
    void SetCueTransform(Engine::Vector3 position, Engine::Quaternion rotation);
    void SetCueSticksDirty(bool user, bool opponent); // their models are loaded again at the next change
    void ResetFirstTouchMade() { mFirstTouchMade = false; } // the next touch from above points the cue
    // The least elevation, in degrees, at which the cue lies on nothing when it strikes in that direction.
    double ElevationOverObstacles(Engine::Vector3 direction) const;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnAfterFrame() override;

private:
    void AimFromAbove();
    bool PointsTheCue(const Engine::Touch &touch);
    void NoteAiming();
    void EaseElevation();
    void FollowReceivedPose();
    void ShowStroke();
    void MarkAim();
    double SightOverRail(Engine::Vector3 direction) const;
    double BeyondNose(double distance, Engine::Vector3 way) const;
    double VaryBreak(double powerFraction) const;
    void RequestSync();
    void SendCueSync();
    V2CameraManager &Cameras() const;

    bool mIsCueEnabled = false, mEnableLowering = false, mAdjustAimDistance = false, mFirstTouchMade = false;
    std::optional<OrdovaNetwork::CueSyncData> mReceivedPose, mLastSentPose;
    Engine::Vector2 mSpinPosition{0};
    double mCuePower = 0;
    double mSensitivity = 1, mPreciseSensitivity = 1;
    struct Stroke {
        Engine::Vector3 Contact, Ball; // the tip's place, and where the ball lay
        double Start;
    };
    std::optional<Stroke> mStroke;
    FingerMotion mFinger;
};

} // namespace UI
} // namespace Ordova
