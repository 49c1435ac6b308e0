/*
 * Takes one measurement at a time from the cue ball's contacts. Each frame works out the angle at
 * which the cue is aimed at a ball; Analyze freezes it together with the marker's position, and
 * Shoot plays the shot. OnContact then stores the speed at the first ball and computes the angle
 * at the contact after it, which ends the measurement. CacheData collects such results, and
 * GenerateCurve turns them into a curve.
 */
#include "devtools/BallCollisionTest.h"
#include "devtools/Hotkeys.h"
#include "engine/core/World.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/physics/SphereBody.h"
#include "foundation/Extensions.h"
#include "foundation/FormatText.h"
#include "foundation/Logger.h"
#include "match/V2PracticeMode.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "table/SynchronizedCollisionMarker.h"
#include "table/TableLayers.h"
#include "table/V2AimHelper.h"
#include "table/V2CameraUIManager.h"
#include "table/V2Cue.h"
#include <algorithm>
#include <string>
#include <utility>

namespace Ordova {
using Engine::Vector3;

static Vector3 Flat(Vector3 way) {
    return TransformExtensions::Get2DPosition(way);
}

void BallCollisionTest::OnCreate() {
    mGameManager = World().FindComponent<V2VantikGameManager>();
    rigidbody()->ContactBegan.Add(this, &BallCollisionTest::OnContact);
}

void BallCollisionTest::LendKeys(bool lent) const {
    const auto *interface = World().FindComponent<IngameUIManager>();
    if (interface && interface->CameraUIMgr) interface->CameraUIMgr->SetEnabled(!lent);
}

void BallCollisionTest::OnStep() {
    // By the time OnContact is called the impact may have changed the velocity, so the one from
    // the last step is kept as that of the approach.
    mLastVelocity = rigidbody()->Velocity();
}

void BallCollisionTest::OnFrame() {
    // Before the keys, so that a shot in this frame is noted with the angle as it is now.
    UpdateCurrentTheta();
    const Hotkeys keys(World());
    if (keys.Pressed('1')) Analyze(), Shoot();
    if (keys.Pressed('2')) CacheData();
    if (keys.Pressed('3')) mGameManager->GamePracticeMode->ReplayShot();
    if (keys.Pressed('4')) GenerateCurve();
}

void BallCollisionTest::UpdateCurrentTheta() {
    constexpr double reach = 100; // units
    const Vector3 way = Flat(mGameManager->Cue->ForceDirection);
    const auto hits = World().Get<Engine::PhysicsScene>().SphereCast(
        transform().Position(), rigidbody()->Radius(), way, reach,
        Engine::PhysicsScene::Layer(TableLayers::Balls));
    // A hit at distance 0 touches the sphere before it has moved, so it isn't what the cue aims
    // at.
    const auto first =
        std::ranges::find_if(hits, [](const Engine::CastHit &hit) { return hit.Distance > 0; });
    // 0 degrees is a full hit, and towards 90 the ball is only grazed. With nothing in the way the
    // last angle stays.
    if (first != hits.end()) mCurrentTheta = Engine::Angle(-way, Flat(first->Normal));
}

// ---- A measurement ----

void BallCollisionTest::Analyze() {
    mMarkerPosition = mGameManager->Cue->AimHelperLine->Marker->SimulatedMarker->Transform.Position();
    mAimAngle = mCurrentTheta;
    mTestRunning = true;
    mCalcObservedDirectionOnCollision = false;
}

void BallCollisionTest::Shoot() {
    constexpr double fullPower = 32;
    const V2Cue &cue = *mGameManager->Cue;
    // The power goes through the cue's curve as a share: 16 of 32 asks it for the value at 0.5,
    // which is then multiplied by MaxPower.
    mGameManager->HitCueBall(
        {cue.ForceDirection, {Spin, 0}, cue.AnimCurve(TestShotPower / fullPower) * cue.MaxPower});
}

// The first contact is the one that was aimed at; the next one ends the way that is measured.
void BallCollisionTest::OnContact(const Engine::Contact &contact) {
    const bool isBall = contact.Other.Tag == "Ball";
    if (!mTestRunning || !(isBall || contact.Other.Tag == "Border")) return;
    // Until a ball is hit, a border changes nothing and the wait goes on. After that either one
    // ends the measurement.
    if (!mCalcObservedDirectionOnCollision) {
        if (isBall) mStoredVelocity = mLastVelocity;
        mCalcObservedDirectionOnCollision = isBall;
        return;
    }
    mAngleAfterCollision = Engine::Angle(mMarkerPosition - transform().Position(), -mStoredVelocity);
    mCalcObservedDirectionOnCollision = mTestRunning = false;
    Logger::Log(FormatText("CollisionVelocity: {0} AimAngle: {1} AngleAfterCollision: {2}",
                           Engine::Length(mStoredVelocity), mAimAngle, mAngleAfterCollision));
}

void BallCollisionTest::CacheData() {
    Data.push_back({mAimAngle, mAngleAfterCollision, Engine::Length(mStoredVelocity)});
}

void BallCollisionTest::GenerateCurve() {
    std::vector<Engine::Curve::Key> keys;
    for (const BallCollisionData &kept : Data)
        keys.push_back({kept.AimAngleData, kept.AngleAfterCollisionData});
    // Shots may be kept in any order of angles, while the curve runs along them.
    std::ranges::sort(keys, {}, &Engine::Curve::Key::At);
    std::string text = "Curve:";
    for (const auto &key : keys) text += FormatText(" {0:n2} {1:n2}", key.At, key.Value);
    Logger::Log(text);
    Curve = std::move(keys);
}

} // namespace Ordova
