#include "challenges/PocketlessChallengeManager.h"
#include "match/V2VantikGameManager.h"
#include "table/V2CaromBall.h"

namespace Ordova {
inline namespace UI {
using OrdovaNetwork::CaromBallType;

static CaromBallType TypeOf(const Engine::SceneObject &ball) {
    return ball.Find<V2CaromBall>()->BallType;
}

void PocketlessChallengeManager::BeginShot() {
    mRailsHit = 0;
    mHitRedBall = mHitYellowBall = mScoredThisShot = false;
}

void PocketlessChallengeManager::BallRailCollision(Engine::SceneObject &ball) {
    if (TypeOf(ball) == CaromBallType::White) ++mRailsHit;
}
void PocketlessChallengeManager::CueBallCollision(Engine::SceneObject &other, Engine::SceneObject &cueBall) {
    constexpr int threeCushionRailHitLimit = 3;
    if (TypeOf(cueBall) != CaromBallType::White || mScoredThisShot) return;
    (TypeOf(other) == CaromBallType::Red ? mHitRedBall : mHitYellowBall) = true;
    if (!mHitRedBall || !mHitYellowBall) return;
    if (Match().TheGameType == GameType::ThreeCushion && mRailsHit < threeCushionRailHitLimit)
        return EndStep(Verdict::Fail); // there is nothing to wait for
    mScoredThisShot = true;
    ++mCurrentScore;
}

ChallengeManager::Verdict PocketlessChallengeManager::JudgeShot() {
    if (IsShotVoid()) return Verdict::Fail;
    if (mCurrentScore >= ChallengeStep().TargetScoreStreak) return Verdict::Success;
    return mScoredThisShot ? Verdict::GoOn : Verdict::Fail;
}

} // namespace UI
} // namespace Ordova
