#pragma once
#include "challenges/ChallengeManager.h"

namespace Ordova {
inline namespace UI {

// Pool: every ball has to go, in whatever order.
class EightBallChallengeManager : public ChallengeManager {
protected:
    void BeginStep() override { mPocketedBallCount = mPocketedBallsBeforeShot = 0; }
    void BeginShot() override { mPocketedBallsBeforeShot = mPocketedBallCount; }
    Verdict JudgeShot() override {
        return mPocketedBallCount >= ChallengeStep().BallsToPot() ? Verdict::Success : Verdict::GoOn;
    }
    void BallPocketed(Engine::SceneObject &) override { ++mPocketedBallCount; }
    void HandleIllegalMove() override {
        ChallengeManager::HandleIllegalMove();
        mPocketedBallCount = mPocketedBallsBeforeShot;
    }

private:
    int mPocketedBallCount = 0, mPocketedBallsBeforeShot = 0;
};

} // namespace UI
} // namespace Ordova
