#pragma once
#include "engine/physics/SphereBody.h"
#include "foundation/VantikBehaviour.h"
#include "table/CushionResponse.h"
#include "table/Forward.h"
#include "table/SlowBallBrake.h"
#include "table/SyncData.h"
#include <functional>

namespace Ordova {
class SynchronizedRenderObject;
inline namespace UI {
enum class SfxType;
}

// The body of every ball, beside the engine's SphereBody: brakes it to a clean rest, lets cushions answer its
// spin, makes its sounds, and takes it off the table and back. It reports nothing; the discipline's component
// on the same object does (V2PoolBall, V2SnookerBall, V2CaromBall, V2CueBall).
//
// Sync, Restart and MakeInactive only ask for a move. It is carried out in the next physics steps, one after
// the other, with the ball held still meanwhile, and the ball counts as awake until then.
class V2Ball : public VantikBehaviour {
public:
    static constexpr double MaxAngularVelocity = 500;                // radians a second
    static constexpr double BallVolume = 0.04, CushionVolume = 0.02; // loudness a unit of impact speed
    static constexpr double StereoWidth = 0.6; // at the picture's edges, of a sound on one side alone

    int ID = 0; // cue ball 0; the discipline's component sets the others'
    Engine::Ref<SynchronizedRenderObject> RenderedBall;
    CushionResponse Response;

    // The ball's own spot: where it first came to rest, or where a layout put it. Restart brings it there.
    Engine::Vector3 LandingPosition{0};
    Engine::Quaternion LandingRotation = Engine::NoRotation;

    // Called by the table before the ball's first frame. The bed is where balls wait that are out of play.
    void InitReferences(Engine::Vector3 inactiveBallBed, TableMatch &match);

    BallState State() const { return mBallState; }
    void SetState(BallState state); // shows or hides the drawn ball
    void SetLodRenderers(bool enable);
    bool IsCueBall() const;
    void PlaySound(SfxType sound, double volume = 1, double pitch = 1); // from where the ball is seen
    Engine::SphereBody &Rigidbody() const { return *rigidbody(); }
    double Radius() const { return Rigidbody().Radius(); }
    Engine::Vector3 NextPlace() const { // where it lies, or will once it has been put back
        if (mSyncRequest) return mSyncData.Position;
        return mRestartRequest ? LandingPosition : transform().Position();
    }

    void Sync(const SyncData &data, std::function<void()> placed = {}); // the last call before a step wins
    void Restart();                                                     // to its own spot, at rest
    void MakeInactive(BallState state);                                 // to the bed; forgets a Restart

    void SetDrag(double drag) { mDrag = drag; } // from the next time that the ball is fast or rests
    bool IsBallTouchingTheTable() const { return Rigidbody().IsGrounded(); }
    bool IsStateInSyncAndOnTable() const { return mIsStateInSyncAndOnTable; } // is being put back

    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;
    void OnDisable() override;

private:
    void OnContact(const Engine::Contact &contact);
    void OnTrigger(Engine::SceneObject &trigger);
    void SoundBallHit(const Engine::Contact &contact);
    double SideOfPicture() const; // where it is heard
    Engine::Vector3 BedSlot() const;
    bool HasMoves() const { return mMakeInactiveRequest || mRestartRequest || mSyncRequest; }
    Engine::Routine CarryOutMoves();

    Engine::Ref<TableMatch> mMatch;
    Engine::Vector3 mInactiveBallBed{0};
    SlowBallBrake mBrake;
    double mDrag = 0, mAngularDrag = 0;
    BallState mBallState = BallState::OnTable, mInactiveState = BallState::Out;
    bool mFirstPosSet = false, mIsStateInSyncAndOnTable = false, mIsMoving = false;
    bool mMakeInactiveRequest = false, mRestartRequest = false, mSyncRequest = false;
    SyncData mSyncData;
    std::function<void()> mSyncPositionCallback;
};

} // namespace Ordova
