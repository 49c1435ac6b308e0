#pragma once
#include "match/rules/PoolRules.h"
#include "protocol/live/RuleRecords.h"
#include <array>

namespace Ordova {
inline namespace UI {

// Eight-ball. The table is open until the first clean pot after the break gives its player that group; who
// has cleared his group plays the 8 and wins with it. The 8 on the break is a foul and asks for a new rack.
// Of several fouls in a shot the last one stands.
class EightBallRules : public PoolRules {
public:
    using Foul = OrdovaNetwork::EightBallFoul;
    using BallType = OrdovaNetwork::EightBallType;

    bool CanHitBall8 = false; // the player at the table had cleared his group before this shot
    bool EightballPocketedOnBreak = false;
    bool HasKnockedOff8 = false; // which has lost him the match

    explicit EightBallRules(JudgedMatch &match) : PoolRules(match) {}

    void BeginTurn() override;
    void EndTurn() override;
    bool HasLostTurn() const override;
    bool IsFaul() const override { return mFaulType != Foul::NO_FAUL; }
    bool IsGameOver() const override;
    void EndGame() override;
    int GetFoulType() const override { return int(mFaulType); }
    std::string GetFoulText(bool toPlayer) const override;
    std::string GetTask() const override;
    bool IsRackedAgain() const override {
        return mFaulType == Foul::BREAK_FAUL || mFaulType == Foul::BREAK_EIGHTBALL_POCKETED;
    }
    void ResetTable() override; // all fifteen balls are back; groups stay
    bool CanHitBall(const Engine::SceneObject &ball) const override;

    void OnCueBallHit(Engine::SceneObject &other, Engine::SceneObject &striker) override;
    void OnBallPocketed(Engine::SceneObject &ball) override;
    void OnCueBallPocketed() override { LoseCueBall(Foul::CUEBALL_POCKETED); }
    void OnBallJumpOffTable(Engine::SceneObject &ball) override;
    void OnCueBallJumpOffTable() override { LoseCueBall(Foul::JUMP_OFF_TABLE); }

    const std::vector<int> &GetBallOnTheTable() const { return mBallsOnTable; }
    static BallType GetOppositeBallType(BallType type);
    void DetermineBallTypes(BallType currentBallType, BallType opponentBallType);

    OrdovaNetwork::EightBallRuleData GetEightBallRuleData() const;
    void UpdateEightBallRuleData(const OrdovaNetwork::EightBallRuleData &record);
    OrdovaNetwork::RuleRecord GetRuleData() const override { return GetEightBallRuleData(); }
    void UpdateRuleData(const OrdovaNetwork::RuleRecord &record) override {
        Take(record, &EightBallRules::UpdateEightBallRuleData);
    }

private:
    bool HasFirstContact() const override { return mFirstBallHitType != BallType::None; }
    bool HasCleared(BallType group) const;
    void NormalShotHit();
    void NormalShotBallPocketed(BallType type);
    void BreakShotBall8Down();
    void LoseCueBall(Foul foul);
    void DisplayMessageForBallTypes();
    void ReportPocketedBall(BallType type);

    BallType mFirstBallHitType = BallType::None;
    Foul mFaulType = Foul::NO_FAUL;
    bool mBallTypesDetermined = false;     // for the rest of the match
    bool mBallsShouldBeDetermined = false; // by this shot, if it stays clean
    BallType mCurrentPlayerBallType = BallType::None, mOpponentPlayerBallType = BallType::None; // then
    std::vector<BallType> mPocketedInShot; // in order; late ones too
};

} // namespace UI
} // namespace Ordova
