#pragma once
#include "match/rules/CommonRules.h"
#include "protocol/live/RuleRecords.h"

namespace Ordova {
inline namespace UI {

// Carom and three-cushion. Each player has his own cue ball. A shot scores when it touches both other balls,
// in three-cushion only after three cushions before the second ball. The break must meet the red first. Who
// reaches the match's target score wins. Balls must report in the order in which things happen.
class CaromRules : public CommonRules {
public:
    using BallType = OrdovaNetwork::CaromBallType;
    static constexpr int CushionsNeeded = 3;

    BallType CurrentCueBall = BallType::None, OpponentCueBall = BallType::None;

    CaromRules(JudgedMatch &match, bool isThreeCushion)
        : CommonRules(match), mIsThreeCushion(isThreeCushion) {}

    void BeginTurn() override;
    void EndTurn() override;
    bool HasLostTurn() const override { return (mShouldPassTurn || IsFaul()) && !IsGameOver(); }
    bool IsFaul() const override { return mFoulType != OrdovaNetwork::CaromFoul::NoFoul; }
    bool IsGameOver() const override { return mIsGameOver && !mIsTurnContinue; }
    void EndGame() override;
    int GetFoulType() const override { return int(mFoulType); }
    std::string GetFoulText(bool toPlayer) const override;
    std::string GetTask() const override;
    bool IsRackedAgain() const override { return mFoulType == OrdovaNetwork::CaromFoul::JumpOffTable; }
    void ResetTable() override;
    bool CanHitBall(const Engine::SceneObject &ball) const override;

    void OnCueBallHit(Engine::SceneObject &other, Engine::SceneObject &striker) override;
    void OnBallPocketed(Engine::SceneObject &ball) override;
    void OnCueBallPocketed() override;
    void OnBallJumpOffTable(Engine::SceneObject &) override { OnCueBallJumpOffTable(); }
    void OnCueBallJumpOffTable() override { mFoulType = OrdovaNetwork::CaromFoul::JumpOffTable; }
    void OnCueBallHitRails() override {} // carom balls all report by OnBallHitRails
    void OnBallHitRails(Engine::SceneObject &ball) override;

    OrdovaNetwork::CaromRuleData GetCaromRuleData() const;
    void UpdateCaromRuleData(const OrdovaNetwork::CaromRuleData &record);
    OrdovaNetwork::RuleRecord GetRuleData() const override { return GetCaromRuleData(); }
    void UpdateRuleData(const OrdovaNetwork::RuleRecord &record) override {
        Take(record, &CaromRules::UpdateCaromRuleData);
    }

private:
    bool HasTargetScore() const { return mCurrentPlayer->Points >= mPlayerManager.SetScore; }
    void CheckIsScoredShot();

    const bool mIsThreeCushion;
    OrdovaNetwork::CaromFoul mFoulType = OrdovaNetwork::CaromFoul::NoFoul;
    bool mHitRedBall = false, mHitOpponentCueBall = false;
    bool mInningEnd = false; // the second ball was reached: the shot has scored or not
    bool mScored = false;
    bool mIsGameOver = false;
    int mRailHits = 0; // of the cue ball
};

} // namespace UI
} // namespace Ordova
