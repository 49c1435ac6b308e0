#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include <vector>

namespace Engine {
struct Contact;
}
namespace Ordova {

// Measures how the cue ball leaves another ball, by the angle at which it was aimed at it. Sits on the cue
// ball of a practice match. A measurement shows in the log:
//
//     1: shoots as the cue stands    2: keeps the result    3: puts the balls back
//     4: makes a curve of all that was kept, for the tables of numbers
class BallCollisionTest : public VantikBehaviour {
public:
    struct BallCollisionData {
        double AimAngleData, AngleAfterCollisionData,
            CollisionVelocityMagnitudeData; // degrees; units a second
    };
    int TestShotPower = 16;  // of 32
    Engine::Vector2 Spin{0}; // where the cue strikes the ball
    std::vector<BallCollisionData> Data;
    Engine::Curve Curve;

    bool TestRunning() const { return mTestRunning; }
    void Analyze();
    void Shoot();
    void CacheData();
    void GenerateCurve();

    void OnCreate() override;
    void OnEnable() override { LendKeys(true); }
    void OnDisable() override { LendKeys(false); }
    void OnStep() override;
    void OnFrame() override;

private:
    void LendKeys(bool lent) const; // of those that choose the camera
    void UpdateCurrentTheta();
    void OnContact(const Engine::Contact &contact);

    Engine::Ref<V2VantikGameManager> mGameManager;
    bool mTestRunning = false, mCalcObservedDirectionOnCollision = false;
    double mCurrentTheta = 0, mAimAngle = 0, mAngleAfterCollision = 0; // degrees
    Engine::Vector3 mLastVelocity{0}, mStoredVelocity{0}, mMarkerPosition{0};
};

} // namespace Ordova
