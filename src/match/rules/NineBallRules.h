#pragma once
#include "match/rules/PoolRules.h"
#include "protocol/live/RuleRecords.h"

namespace Ordova {
inline namespace UI {

// Nine-ball. The lowest ball must be hit first; any ball may be pocketed. A clean shot that pockets the 9
// wins, the break too; after a foul the 9 is put back. Of several fouls in a shot the last one stands. Marks
// the ball to hit on the table and on the scoreboard.
class NineBallRules : public PoolRules {
public:
    using Foul = OrdovaNetwork::NineBallFoul;

    explicit NineBallRules(JudgedMatch &match);

    void BeginTurn() override;
    void EndTurn() override;
    bool HasLostTurn() const override { return (mShouldPassTurn || IsFaul()) && !IsGameOver(); }
    bool IsFaul() const override { return mFoulType != Foul::NoFoul; }
    bool IsGameOver() const override { return mIsGameOver && !mIsTurnContinue; }
    void EndGame() override { SetPlayerResults(mPlayerGameResult); }
    int GetFoulType() const override { return int(mFoulType); }
    std::string GetFoulText(bool toPlayer) const override;
    std::string GetTask() const override;
    void ResetTable() override {}
    bool CanHitBall(const Engine::SceneObject &ball) const override;

    void OnCueBallHit(Engine::SceneObject &other, Engine::SceneObject &striker) override;
    void OnBallPocketed(Engine::SceneObject &ball) override;
    void OnCueBallPocketed() override { Lose(Foul::CueBallPocketed); }
    void OnBallJumpOffTable(Engine::SceneObject &ball) override;
    void OnCueBallJumpOffTable() override { Lose(Foul::JumpOffTable); }

    int GetLowestBallNumber() const; // 0: none
    V2PoolBall *LowestNumberBall() const { return FindBall(GetLowestBallNumber()); }
    V2PoolBall *GetNineBall() const;
    void StartLowestIndicator() override; // once the next frame has placed the balls
    void DisableIndicator();
    void BallsAreRestingNow() override; // lets a 9 that waits for it go back to its spot

    OrdovaNetwork::NineBallRuleData GetNineBallRuleData() const;
    void UpdateNineBallRuleData(const OrdovaNetwork::NineBallRuleData &record);
    OrdovaNetwork::RuleRecord GetRuleData() const override { return GetNineBallRuleData(); }
    void UpdateRuleData(const OrdovaNetwork::RuleRecord &record) override {
        Take(record, &NineBallRules::UpdateNineBallRuleData);
    }

private:
    bool HasFirstContact() const override { return mFirstBallHitNumber != 0; }
    void GoDown(Engine::SceneObject &ball);
    void Lose(Foul foul);
    V2PoolBall *FindBall(int number) const;
    void EnableIndicator(int lowestBallNumber);

    int mLowestBallNumber = 0; // to be hit first in this shot
    int mFirstBallHitNumber = 0;
    int mPotsInShot = 0;
    Foul mFoulType = Foul::NoFoul;
    bool m9BallOut = false; // in this shot
    bool mIsGameOver = false;
};

} // namespace UI
} // namespace Ordova
