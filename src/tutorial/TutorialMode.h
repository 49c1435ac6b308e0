#pragma once
#include "match/Forward.h"
#include "match/TableTask.h"
#include "tutorial/TutorialShot.h"
#include <set>

namespace Ordova {
class ControlLessons;

// The lesson with which the tutorial begins, on the table of a match: one easy shot, or two in snooker, until
// it is in. ControlLessons says how it is done.
class TutorialMode : public TableTask {
public:
    void EnableMode(V2VantikGameManager &match); // the match has a table, and hasn't begun

    const TutorialShot &Shot() const;
    size_t ShotIndex() const { return mShot; }

    void HideBalls() override;
    void UpdateStepState() override;
    bool IsDone() const override { return mIsWon; }
    void CueBallCollision(Engine::SceneObject &other, Engine::SceneObject &cueBall) override;
    void BallRailCollision(Engine::SceneObject &ball) override;

private:
    void LayOut();
    void BeginShot(); // the cue was let go
    void BallPocketed(Engine::SceneObject &ball);
    void ShotSucceeded();
    Engine::Routine EnableCue();

    Engine::Ref<V2VantikGameManager> mMatch;
    Engine::Ref<ControlLessons> mLessons;
    size_t mShot = 0;
    bool mIsWon = false, mIsJudged = false; // the shot that rolls
    std::set<int> mTouched;                 // by the cue ball, in this shot
    int mRailHits = 0;
};

} // namespace Ordova
