#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/CueBallPath.h"
#include "table/Forward.h"
#include "table/FrameOrder.h"
#include <functional>
#include <optional>

namespace Engine {
struct CastHit;
}
namespace Ordova {
class SynchronizedAimLine;
class SynchronizedCollisionMarker;
class FingerMotion;

// Tells where the cue ball will first touch something along the cue's direction, and shows it while the cue
// is shown and all balls rest: a ghost ball there, a line to it, and the line that the struck ball will take;
// in carom the line of the cue ball. That one is simulated with the power and spin that are set: a fixed
// angle to the line of centres was up to 20 degrees off. Sits on the cue's object. Directions and places are
// the simulation's, unless they are called rendered.
class V2AimHelper : public VantikBehaviour {
public:
    static constexpr int AfterOrder = AimOrder;
    static inline const Engine::Vector3 NoBall{0, -1, 0}; // in place of a ball's position

    Engine::Ref<TableMatch> Match;
    Engine::Ref<SynchronizedCollisionMarker> Marker; // the ghost ball
    Engine::Ref<SynchronizedAimLine> AimLine;
    double LineAlpha = 0.25; // of the target line; thin contacts fade it

    // Degrees that a struck ball leaves the line of centres, away from the cue's direction, by the angle of
    // the cut. Measured on our physics: balls don't rub on each other, so that nothing needs correction.
    Engine::Curve HelperDegree{{{0, 0}, {90, 0}}};
    double ReleaseSeconds = 0.3;

    Engine::Vector3 AimHelperDirection{0}; // of the target line as last drawn
    Engine::Vector3 TargetBallRenderedPosition = NoBall;
    Engine::Ref<Engine::SceneObject> TargetBall; // the ball that the aim meets, or none

    // A drag of this frame. Way tells how far it would turn the aim up to a share of the frame, in degrees,
    // at a speed of 1; Precise is the speed while the aim meets that ball, or none, but should be precise.
    struct Drag {
        const FingerMotion &Finger;
        std::function<double(double share)> Way;
        double Normal;
        std::function<double(const Engine::SceneObject *ball)> Precise;
    };
    // The aim after it: precise while it meets a ball, unless the finger hurries past. One that slips off a
    // ball gains speed over ReleaseSeconds. The frame rate changes nothing.
    double Turn(double yaw, const Drag &drag);

    void SetCueBall(V2CueBall &cueBall);
    void Enable() { mEnabled = true; }
    void Disable() { mEnabled = false; }
    void DisableRenderers();

    // Which way a ball leaves when it is struck in hitDirection; normal points from it to the cue ball.
    Engine::Vector3 CalculateHelperDirection(Engine::Vector3 hitDirection, Engine::Vector3 normal) const;
    Engine::Vector3 HelperDirection() const; // for the cue as it stands; zero if it meets nothing
    bool IsAllowedToHit(Engine::SceneObject &ball) const;

    void OnStart() override;
    void OnAfterFrame() override;

private:
    std::optional<Engine::CastHit> FirstContact(Engine::Vector3 direction) const; // no Object: a pocket
    // Of the cue ball, from the ghost ball on, with the power and spin that are set.
    std::vector<Engine::Vector3> WayAfterContact(Engine::Vector3 ghost);
    const Engine::SceneObject *BallAhead(Engine::Vector3 direction) const; // that may be hit
    void Draw();
    void DrawTargetLine(const Engine::CastHit &contact, Engine::Vector3 direction, Engine::Vector3 ghost);

    Engine::Ref<V2Cue> mCue;
    Engine::Ref<V2CueBall> mCueBall;
    bool mEnabled = false;
    double mPreciseAt = -1; // when aiming was last precise
    Engine::Ref<const Engine::SceneObject> mPreciseBall;
    std::unique_ptr<CueBallPath> mPath;
};

} // namespace Ordova
