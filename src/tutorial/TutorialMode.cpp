#include "tutorial/TutorialMode.h"
#include "engine/core/World.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "table/V2Ball.h"
#include "table/V2Cue.h"
#include "table/V2SpinController.h"
#include "tutorial/ControlLessons.h"
#include <utility>

namespace Ordova {

void TutorialMode::EnableMode(V2VantikGameManager &match) {
    mMatch = match;
    const Engine::Ref<Engine::Component> self = this;
    match.BallPocketed.Add(self, [this](Engine::SceneObject &ball) { BallPocketed(ball); });
    match.BallJumpOffTable.Add(self, [this](Engine::SceneObject &) { LayOut(); });
    match.CueBallJumpOffTable.Add(self, [this] { LayOut(); });
    match.Cue->CueBallHit.Add(self, [this] { BeginShot(); });
    match.SendPlayerState(PlayerState::TutorialStart);
    mLessons = ControlLessons::Make(*match.IngameUIManager, *this);
}

// ---- The balls ----

const TutorialShot &TutorialMode::Shot() const {
    return TutorialShot::Of(mMatch->TheGameType)[mShot];
}
void TutorialMode::HideBalls() {
    LayOut();
}
void TutorialMode::LayOut() {
    if (mIsWon) return;
    for (const auto &object : mMatch->Balls) {
        auto &ball = *object->Find<V2Ball>();
        if (Shot().Balls.count(ball.ID))
            ball.Sync({Shot().PlaceOf(ball.ID, ball.Radius()), ball.LandingRotation, BallState::OnTable});
        else
            ball.MakeInactive(BallState::Out);
    }
}

// ---- The shot ----

// The balls rest. What wasn't won is tried again.
void TutorialMode::UpdateStepState() {
    if (mIsWon) return;
    LayOut();
    Start(EnableCue(), "enable cue");
}
Engine::Routine TutorialMode::EnableCue() {
    do {
        co_await Engine::PhysicsStep();
    } while (!mMatch->CheckBallsResting());
    mMatch->EnableCue();
    mLessons->Present();
}

void TutorialMode::BeginShot() {
    mIsJudged = false;
    mTouched.clear();
    mRailHits = 0;
    mMatch->IngameUIManager->SpinController->SetDotToCenter();
}

void TutorialMode::BallPocketed(Engine::SceneObject &ball) {
    if (!mMatch->PocketlessGameType() && Shot().Balls.count(ball.Find<V2Ball>()->ID)) ShotSucceeded();
}

// Both other balls, and in three-cushion at least three cushions before the second.
void TutorialMode::CueBallCollision(Engine::SceneObject &other, Engine::SceneObject &cueBall) {
    if (!mMatch->PocketlessGameType() || cueBall.Find<V2Ball>()->ID != 0) return;
    mTouched.insert(other.Find<V2Ball>()->ID);
    if (mTouched.size() < 2 || std::exchange(mIsJudged, true)) return;
    constexpr int cushions = 3;
    if (mMatch->TheGameType == GameType::Carom || mRailHits >= cushions) ShotSucceeded();
}
void TutorialMode::BallRailCollision(Engine::SceneObject &ball) {
    if (ball.Find<V2Ball>()->ID == 0) ++mRailHits;
}

void TutorialMode::ShotSucceeded() {
    if (mIsWon) return;
    if (mShot + 1 < TutorialShot::Of(mMatch->TheGameType).size()) { // comes when the balls rest
        ++mShot;
        return;
    }
    mIsWon = true;
    mMatch->IngameUIManager->PlaySound(SoundType::WhatAShot, true);
    mMatch->SendPlayerState(PlayerState::TutorialBallPotted);
    mLessons->Complete();
}

} // namespace Ordova
