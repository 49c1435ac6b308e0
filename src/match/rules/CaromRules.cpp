#include "match/rules/CaromRules.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "table/V2CaromBall.h"

namespace Ordova {
inline namespace UI {
using OrdovaNetwork::PlayerGameResultType;
using enum OrdovaNetwork::CaromFoul;

namespace {
OrdovaNetwork::CaromBallType TypeOf(const Engine::SceneObject &ball) {
    return ball.Find<V2CaromBall>()->BallType;
}
} // namespace

void CaromRules::BeginTurn() {
    UpdateTurnData();
    CurrentCueBall = mCurrentPlayer->CaromBall;
    OpponentCueBall = mOpponentPlayer->CaromBall;
    mFoulType = NoFoul;
    mIsTurnContinue = mShouldPassTurn = true;
    mHitRedBall = mHitOpponentCueBall = mScored = mInningEnd = false;
    mRailHits = 0;
}

void CaromRules::OnCueBallHit(Engine::SceneObject &other, Engine::SceneObject &striker) {
    if (TypeOf(striker) != CurrentCueBall) return;
    const BallType type = TypeOf(other);
    if (type == OpponentCueBall) mHitOpponentCueBall = true;
    if (type == BallType::Red) mHitRedBall = true;
    if (mIsBreakShot && mHitOpponentCueBall && !mHitRedBall && !IsFaul()) mFoulType = OpponentCueBallHit;
    if (!mHitRedBall || !mHitOpponentCueBall || mInningEnd) return;
    CheckIsScoredShot();
    mInningEnd = true;
}

void CaromRules::CheckIsScoredShot() {
    if (mIsThreeCushion && mRailHits < CushionsNeeded) return;
    mScored = true;
    mShouldPassTurn = false;
    OnScoreGetted();
}

void CaromRules::OnBallHitRails(Engine::SceneObject &ball) {
    if (TypeOf(ball) == CurrentCueBall) ++mRailHits;
}

void CaromRules::EndTurn() {
    if (!mIsTurnContinue) return;
    if (mScored && !IsFaul()) {
        ++mCurrentPlayer->Points;
        OnScoreUpdated();
    } else {
        OnTurnPassed();
    }
    if (HasTargetScore()) mIsGameOver = true;
    mIsTurnContinue = mIsBreakShot = false;
}

void CaromRules::EndGame() {
    SetPlayerResults(HasTargetScore() ? PlayerGameResultType::Win : PlayerGameResultType::Lost);
}

std::string CaromRules::GetFoulText(bool toPlayer) const {
    return Tell(IsRackedAgain() ? Words{"ID_YouDroppedBall", "ID_HeDroppedBall"}
                                : Words{"ID_YouFaulBreak", "ID_HeFaulBreak"},
                toPlayer);
}

std::string CaromRules::GetTask() const {
    if (mIsBreakShot || IsRackedAgain()) return Localization::Localize("ID_CaromBreakFoul");
    return Localization::Localize(mIsThreeCushion ? "ID_TaskThreeCushion" : "ID_TaskCarom");
}

bool CaromRules::CanHitBall(const Engine::SceneObject &ball) const {
    return !mIsBreakShot || TypeOf(ball) == BallType::Red;
}

void CaromRules::ResetTable() {
    Logger::LogWarning("0 Not used in Carom", LogLevel::Debug_5);
}
void CaromRules::OnBallPocketed(Engine::SceneObject &) {
    Logger::LogWarning("2 Not used in Carom", LogLevel::Debug_5);
}
void CaromRules::OnCueBallPocketed() {
    Logger::LogWarning("3 Not used in Carom", LogLevel::Debug_5);
}

OrdovaNetwork::CaromRuleData CaromRules::GetCaromRuleData() const {
    OrdovaNetwork::CaromRuleData record;
    record.IsTurnContinue = mIsTurnContinue;
    record.FaulType = mFoulType;
    record.ShouldPassTurn = mShouldPassTurn;
    record.HitRedBall = mHitRedBall;
    record.HitOpponentCueBall = mHitOpponentCueBall;
    record.Scored = mScored;
    record.IsThreeCushion = mIsThreeCushion;
    record.IsBreakShot = mIsBreakShot;
    record.RailHits = mRailHits;
    record.InningEnd = mInningEnd;
    record.CurrentCueBall = CurrentCueBall;
    record.OpponentCueBall = OpponentCueBall;
    FillFromMatch(record);
    return record;
}

void CaromRules::UpdateCaromRuleData(const OrdovaNetwork::CaromRuleData &record) {
    mIsTurnContinue = record.IsTurnContinue;
    mFoulType = record.FaulType;
    mShouldPassTurn = record.ShouldPassTurn;
    mHitRedBall = record.HitRedBall;
    mHitOpponentCueBall = record.HitOpponentCueBall;
    mScored = record.Scored;
    mIsBreakShot = record.IsBreakShot;
    mRailHits = record.RailHits;
    mInningEnd = record.InningEnd;
    CurrentCueBall = record.CurrentCueBall;
    OpponentCueBall = record.OpponentCueBall;
    UpdateTurnData();
}

} // namespace UI
} // namespace Ordova
