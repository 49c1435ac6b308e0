/*
 * Judges a shot of nine-ball and marks the ball that has to be hit. BeginTurn fixes the lowest
 * ball for the shot, the first contact is compared with it, and pots and jumps are gathered until
 * EndTurn settles the foul, then the fate of the 9, then the events. The 9 never leaves
 * mBallsOnTable through a shot, because a foul brings it back.
 */
#include "match/rules/NineBallRules.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using OrdovaNetwork::PlayerGameResultType;
using enum OrdovaNetwork::NineBallFoul;

NineBallRules::NineBallRules(JudgedMatch &match) : PoolRules(match) {
    mBallsOnTable = {1, 2, 3, 4, 5, 6, 7, 8, 9};
}

void NineBallRules::BeginTurn() {
    ForgetShot();
    mFirstBallHitNumber = mPotsInShot = 0;
    mFoulType = NoFoul;
    m9BallOut = false;
    // Stays the same for the whole shot, while GetLowestBallNumber moves on as balls fall: with 2
    // and 5 the lowest, potting the 2 makes that 5, but this remains 2.
    mLowestBallNumber = GetLowestBallNumber();
    EnableIndicator(mLowestBallNumber);
}

void NineBallRules::OnCueBallHit(Engine::SceneObject &other, Engine::SceneObject &) {
    // The mark goes at any contact, right or wrong; the ball to hit is judged at the first one
    // alone.
    DisableIndicator();
    if (HasFirstContact()) return;
    mFirstBallHitNumber = PoolBall(other).BallNumber;
    if (mFirstBallHitNumber != mLowestBallNumber) mFoulType = WrongBallFirst;
}

void NineBallRules::GoDown(Engine::SceneObject &ball) {
    mPocketOrJump = true;
    const int number = PoolBall(ball).BallNumber;
    // Only noted, since whether the 9 is out for good depends on the fouls of the whole shot.
    if (number == 9)
        m9BallOut = true;
    else
        TakeOffTable(number);
}

void NineBallRules::OnBallPocketed(Engine::SceneObject &ball) {
    GoDown(ball);
    mShouldPassTurn = false;
    // Counted up before it is used: the second pot of a clean shot is the first to draw a remark,
    // and ReportPot gets 2 for it.
    if (++mPotsInShot >= 2 && !IsFaul()) OnScoreGetted();
    ReportPot(OrdovaService::ObjectiveType::PocketBallsInNineBallOnlineGame, mPotsInShot, GameType::NineBall);
}

void NineBallRules::OnBallJumpOffTable(Engine::SceneObject &ball) {
    GoDown(ball);
    mFoulType = JumpOffTable;
}

void NineBallRules::Lose(Foul foul) {
    mPocketOrJump = true;
    mFoulType = foul;
}

void NineBallRules::EndTurn() {
    if (mIsTurnContinue) {
        // Has to come before the 9 is settled: a 9 that fell in a shot without the needed contact
        // must be put back and not win.
        if (!IsFaul()) mFoulType = FoulOfWholeShot(NoFoul, HitNone, HitRailBreak, HitRailNone);
        if (m9BallOut && IsFaul()) {
            if (V2PoolBall *nineBall = GetNineBall()) nineBall->RepositionBall();
        } else if (m9BallOut) {
            mIsGameOver = true;
            mPlayerGameResult = PlayerGameResultType::Win;
        }
        // Closes the shot before IsGameOver is asked below, which otherwise would still say no.
        mIsTurnContinue = mIsBreakShot = false;
        DisableIndicator();
    }
    const bool keepsTurn = !mShouldPassTurn && !IsFaul();
    // A winning 9 keeps the turn like any other pot, so m9BallOut is needed to hold this event
    // back; the next one is held back by keepsTurn.
    if (keepsTurn && mPocketOrJump && !m9BallOut) OnScoreUpdated();
    if (!keepsTurn && !IsGameOver()) OnTurnPassed();
}

std::string NineBallRules::GetFoulText(bool toPlayer) const {
    // The rows follow the numbers of NineBallFoul, with no foul at 0; a foul beyond the last row
    // would read past the array.
    static constexpr Words foulTexts[] = {
        {"", ""},
        {"ID_CueNotStrike", "ID_CueNotStrike"},
        {"ID_NoHitRailBreak", "ID_NoHitRailBreak"},
        {"ID_NoHitRail", "ID_NoHitRail"},
        {"ID_YouPottedCueBall", "ID_HePottedCueBall"},
        {"ID_YouDroppedBall", "ID_HeDroppedBall"},
        {"ID_YouHitWrongBallFirst", "ID_HeHitWrongBallFirst"},
    };
    return Tell(foulTexts[int(mFoulType)], toPlayer);
}

std::string NineBallRules::GetTask() const {
    return FormatText(Localization::Localize("ID_TaskNineBall"), GetLowestBallNumber());
}

bool NineBallRules::CanHitBall(const Engine::SceneObject &ball) const {
    return PoolBall(ball).BallNumber == mLowestBallNumber;
}

int NineBallRules::GetLowestBallNumber() const {
    // The minimum of an empty range is undefined, hence the 0, which stands for no ball.
    return mBallsOnTable.empty() ? 0 : std::ranges::min(mBallsOnTable);
}

// Passes over balls without a V2PoolBall and gives null if the number isn't found; callers have to
// check.
V2PoolBall *NineBallRules::FindBall(int number) const {
    for (const auto &ball : mMatch.Balls)
        if (auto *poolBall = ball->Find<V2PoolBall>(); poolBall && poolBall->BallNumber == number)
            return poolBall;
    return nullptr;
}

V2PoolBall *NineBallRules::GetNineBall() const {
    V2PoolBall *nineBall = FindBall(9);
    if (!nineBall) Logger::LogError("Can't find 9 Ball!");
    return nineBall;
}

void NineBallRules::BallsAreRestingNow() {
    for (const auto &ball : mMatch.Balls)
        if (auto *poolBall = ball->Find<V2PoolBall>()) poolBall->Respot();
}

void NineBallRules::EnableIndicator(int lowestBallNumber) {
    const V2PoolBall *ball = FindBall(lowestBallNumber);
    if (!ball) return;
    mMatch.EnableIndicators({ball->transform().Position()});
    mMatch.Screen->EnableNineBallIndicator(lowestBallNumber);
}

void NineBallRules::StartLowestIndicator() {
    V2PoolBall *host = LowestNumberBall();
    if (!host) return;
    // Runs as a routine of the lowest ball. The number is asked for again after the wait, so a
    // change in between is noticed. The judge must still exist then.
    host->Start([this]() -> Engine::Routine {
        co_await Engine::NextFrame();
        co_await Engine::EndOfFrame();
        EnableIndicator(GetLowestBallNumber());
    });
}

void NineBallRules::DisableIndicator() {
    mMatch.DisableIndicators();
    mMatch.Screen->DisableNineBallIndicator();
}

OrdovaNetwork::NineBallRuleData NineBallRules::GetNineBallRuleData() const {
    OrdovaNetwork::NineBallRuleData record;
    FillPool(record);
    record.LowestBallNumber = mLowestBallNumber;
    record.FirstBallHitNumber = mFirstBallHitNumber;
    record.FaulType = mFoulType;
    record.NineBallOut = m9BallOut;
    return record;
}

// Takes over the ball to hit as sent, without working it out from the table or moving the mark.
void NineBallRules::UpdateNineBallRuleData(const OrdovaNetwork::NineBallRuleData &record) {
    TakePool(record);
    mLowestBallNumber = record.LowestBallNumber;
    mFirstBallHitNumber = record.FirstBallHitNumber;
    mFoulType = record.FaulType;
    m9BallOut = record.NineBallOut;
}

} // namespace UI
} // namespace Ordova
