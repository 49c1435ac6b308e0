#pragma once
#include "challenges/ChallengeManager.h"

namespace Ordova {
inline namespace UI {

// Carom and three-cushion: every shot makes its point, up to a number of points. Only the white ball is
// played.
class PocketlessChallengeManager : public ChallengeManager {
public:
    int Score() const override { return mCurrentScore; }
    void CueBallCollision(Engine::SceneObject &other, Engine::SceneObject &cueBall) override;
    void BallRailCollision(Engine::SceneObject &ball) override;

protected:
    void BeginStep() override { mCurrentScore = 0; }
    void BeginShot() override;
    Verdict JudgeShot() override;

private:
    int mCurrentScore = 0;
    int mRailsHit = 0; // by the white ball, in this shot
    bool mHitRedBall = false, mHitYellowBall = false, mScoredThisShot = false;
};

} // namespace UI
} // namespace Ordova
