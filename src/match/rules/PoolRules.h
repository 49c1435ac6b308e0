#pragma once
#include "match/rules/CommonRules.h"
#include "table/V2PoolBall.h"

namespace Ordova {
inline namespace UI {

// What the judges of eight-ball and nine-ball share: numbered balls, and a cushion that must be reached.
class PoolRules : public CommonRules {
public:
    static constexpr size_t BreakRails = 4; // balls that a break without a pot must drive to a cushion

    void OnCueBallHitRails() override { mCueBallRailed = mCueBallRailed || HasFirstContact(); }
    void OnBallHitRails(Engine::SceneObject &ball) override;

protected:
    using CommonRules::CommonRules;
    virtual bool HasFirstContact() const = 0;

    void ForgetShot();
    static V2PoolBall &PoolBall(const Engine::SceneObject &ball) { return *ball.Find<V2PoolBall>(); }
    void TakeOffTable(int ballNumber); // from the list of balls on the table to that of the pocketed

    // The foul that only the whole shot shows.
    template <class Foul>
    Foul FoulOfWholeShot(Foul none, Foul hitNone, Foul hitRailBreak, Foul hitRailNone) const {
        if (!HasFirstContact()) return hitNone;
        if (mPocketOrJump) return none;
        if (mIsBreakShot) return mRailedBalls.size() < BreakRails ? hitRailBreak : none;
        return mCueBallRailed || !mRailedBalls.empty() ? none : hitRailNone;
    }
    template <class Record>
    void FillPool(Record &record) const;
    template <class Record>
    void TakePool(const Record &record);

    std::vector<int> mBallsOnTable, mPocketedBalls; // numbers of object balls, since the rack
    std::vector<int> mRailedBalls;                  // in this shot
    bool mCueBallRailed = false;                    // after it touched a ball
    bool mPocketOrJump = false;                     // some ball was pocketed or left the table in this shot
    OrdovaNetwork::PlayerGameResultType mPlayerGameResult = OrdovaNetwork::PlayerGameResultType::NoResult;
};

template <class Record>
void PoolRules::FillPool(Record &record) const {
    record.PlayerGameResult = mPlayerGameResult;
    record.BallsOnTable = mBallsOnTable;
    record.IsTurnContinue = mIsTurnContinue;
    record.IsBreakShot = mIsBreakShot;
    record.ShouldPassTurn = mShouldPassTurn;
    record.PocketOrJump = mPocketOrJump;
    record.RailedBalls = mRailedBalls;
    record.CueBallRailed = mCueBallRailed;
    record.PocketedBalls = mPocketedBalls;
    record.Reposition = mMatch.IsRepositionActive();
    FillFromMatch(record);
}

template <class Record>
void PoolRules::TakePool(const Record &record) {
    mPlayerGameResult = record.PlayerGameResult;
    mBallsOnTable = record.BallsOnTable;
    mIsTurnContinue = record.IsTurnContinue;
    mIsBreakShot = record.IsBreakShot;
    mShouldPassTurn = record.ShouldPassTurn;
    mPocketOrJump = record.PocketOrJump;
    mRailedBalls = record.RailedBalls;
    mCueBallRailed = record.CueBallRailed;
    mPocketedBalls = record.PocketedBalls;
    UpdateTurnData();
}

} // namespace UI
} // namespace Ordova
