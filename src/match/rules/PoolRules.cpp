#include "match/rules/PoolRules.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

void PoolRules::OnBallHitRails(Engine::SceneObject &ball) {
    const int number = PoolBall(ball).BallNumber;
    if (std::ranges::count(mRailedBalls, number) == 0) mRailedBalls.push_back(number);
}

void PoolRules::ForgetShot() {
    UpdateTurnData();
    mPlayerGameResult = OrdovaNetwork::PlayerGameResultType::NoResult;
    mIsTurnContinue = mShouldPassTurn = true;
    mIsBreakShot = mPocketOrJump = mCueBallRailed = false;
    mRailedBalls.clear();
}

void PoolRules::TakeOffTable(int ballNumber) {
    if (std::erase(mBallsOnTable, ballNumber)) mPocketedBalls.push_back(ballNumber);
}

} // namespace UI
} // namespace Ordova
