#pragma once
#include "match/rules/CommonRules.h"
#include "match/rules/OnTableExtensions.h"
#include "protocol/live/RuleRecords.h"
#include "table/V2SnookerBall.h"

namespace Ordova {
inline namespace UI {

// Snooker and six-red. The balls on alternate between the reds and any colour; after the last red comes one
// more free choice of colour, then the colours in ascending order. A foul gives its penalty to the opponent;
// of several fouls the dearest stands, the first among equals. The frame ends when the table is empty.
//
// After a foul the incoming player may have a free ball: a ball that he nominates because he can't reach both
// sides of any ball on. It scores as the ball on.
class SnookerRules : public CommonRules {
public:
    using BallType = OrdovaNetwork::SnookerBallType;
    using FoulType = OrdovaNetwork::SnookerFoulType;
    using PenaltyType = OrdovaNetwork::SnookerPenaltyType;
    using SnookerFoul = OrdovaNetwork::SnookerFoul;
    using Ball = Engine::Ref<V2SnookerBall>;
    static constexpr int ConcedePerRed = 8, ConcedeForColors = 27; // points that can still be won

    // The verdict on the last shot, until the next BeginTurn.
    SnookerFoul SnookyFoul;
    int Point = 0;          // scored
    int Penalty = 0;        // given away
    bool BreakFoul = false; // the cue ball was pocketed or left the table: ball in hand
    bool IsLevel = false;   // after the last black, which comes back to decide the frame
    Ball LastSpottedBall;   // what the last legal pot scored as; none after a foul

    std::vector<BallType> BallOnTypes; // may be hit first and potted
    bool OneMoreTimeAllColors = true;  // the free choice after the last red is still to come

    bool IsConcedeAllowed = false; // by the game server, whatever the score

    // Set by the states.
    bool CanSkipTurn = false; // the incoming player may hand the turn back
    bool SkipTurn = false;    // this turn was handed back
    bool TimerRunout = false; // the clock ended this turn

    std::vector<Ball> FreeBallSelectables; // may be nominated
    Ball SelectedTarget;                   // nominated

    explicit SnookerRules(JudgedMatch &match);

    void BeginTurn() override;
    void EndTurn() override;
    bool HasLostTurn() const override { return (mShouldPassTurn || IsFaul()) && !IsGameOver(); }
    bool IsFaul() const override { return SnookyFoul.Foul != FoulType::NoFoul; }
    bool IsGameOver() const override { return mIsGameOver && !mIsTurnContinue; }
    void EndGame() override;
    void SetBreakShot(bool isBreakshot) override;
    bool IsBreakShot() const override { return false; }
    int GetFoulType() const override { return int(SnookyFoul.Foul); }
    std::string GetFoulText(bool toPlayer) const override;
    std::string GetTask() const override;
    std::string GetFoulCost() const; // the ball that it is counted by, and the penalty
    void ResetTable() override;
    bool CanHitBall(const Engine::SceneObject &ball) const override;

    void OnCueBallHit(Engine::SceneObject &other, Engine::SceneObject &striker) override;
    void OnPlayedAwayFrom(Engine::SceneObject &touchingBall) override; // a hit, if it is on
    void OnBallPocketed(Engine::SceneObject &ball) override;
    void OnCueBallPocketed() override { LoseCueBall(FoulType::CueBallPocketed); }
    void OnBallJumpOffTable(Engine::SceneObject &ball) override;
    void OnCueBallJumpOffTable() override { LoseCueBall(FoulType::CueBallJumpOff); }
    void OnCueBallHitRails() override {}
    void OnBallHitRails(Engine::SceneObject &) override {}

    const std::vector<Ball> &GetBallList() const { return mBalls; }
    bool HasRedBall() const;
    bool IsAnyColourOn() const { return BallOnTypes.size() == 6; }
    bool IsRedOn() const { return !BallOnTypes.empty() && BallOnTypes.front() == BallType::Red; }
    static PenaltyType GetPenaltyType(BallType type);
    void BallsAreRestingNow() override; // lets colours that wait for it go back to their spots

    // May the player at this device give up, at one screen the one at the table? Only when he can't win any
    // more without penalties, unless the game server allows it.
    bool CanPlayerConcede() const override;
    void CheckConcedeConditions(); // offers it, or withdraws the offer

    bool IsSnookerRequiredStage() const; // one player can't win any more without penalties
    // Six-red: after the last shot the other player has the cue ball in hand anywhere, because whoever made
    // it has fouled many times in a row.
    bool IsFreeReposition() const { return mIsFreeReposition; }

    // --- Free ball ---
    bool IsFreeBall() const { return !IsGameOver() && IsFaul() && CheckIfItsFreeBall(); }
    bool CheckIfItsFreeBall() const;                           // only if there is a ball to nominate
    bool IsFreeBallActive() const;                             // nominated, or being chosen
    std::vector<Engine::Vector3> HittableNotOnBallPositions(); // fills FreeBallSelectables
    bool IsSelectableAsFreeBallTarget(const V2SnookerBall &ball) const;
    void FreeBall_TargetSelected(int ballType);
    void HighlightFreeBall(); // rings and names the nominated one

    // --- Practice: only the colours' return ---
    void BeginTurnPractice();
    void EndTurnPractice();

    OrdovaNetwork::SnookerRuleData GetSnookerRuleData() const;
    void UpdateSnookerRuleData(const OrdovaNetwork::SnookerRuleData &record);
    OrdovaNetwork::RuleRecord GetRuleData() const override { return GetSnookerRuleData(); }
    void UpdateRuleData(const OrdovaNetwork::RuleRecord &record) override {
        Take(record, &SnookerRules::UpdateSnookerRuleData);
    }

private:
    void TryAddFoul(FoulType foulType, PenaltyType penalty);
    void LoseCueBall(FoulType foulType);
    void ToRedBallOn();
    void ToColoredBallOn();
    void TryRedBallOn();
    void ToggleBallOn();
    void SettleScore();
    void RepositionBalls();
    void EndFreeBall();
    void CheckGameOver();
    void CheckFoulsInRow();
    V2SnookerBall *FindBall(BallType type) const; // the first
    V2SnookerBall *FindBallOn() const {
        return BallOnTypes.empty() ? nullptr : FindBall(BallOnTypes.front());
    }
    std::vector<LyingBall> LyingBalls() const;
    bool IsHittable(const LyingBall &ball, const std::vector<LyingBall> &balls) const;
    bool IsNominable(const LyingBall &ball, const std::vector<LyingBall> &balls) const;

    std::vector<Ball> mBalls;
    std::vector<Ball> mRespotBalls; // colours that went down or off in this turn, in order
    BallType mFirstBallType = BallType::None;
    bool mPlayedAway = false;  // from that ball, and no other was hit yet
    bool mColoredTurn = false; // the balls on are colours
    bool mHasRespot = false;   // a ball came back after this turn
    bool mLastBall = false;    // only the black is left
    bool mIsGameOver = false;
    bool mIsFreeReposition = false;
    int mPotsInShot = 0;
    bool mHadRed = false; // practice: there was a red before the shot
};

} // namespace UI
} // namespace Ordova
