/*
 * Judges a shot of eight-ball from what the balls report. BeginTurn clears the notes of the last
 * shot and fixes whether the 8 may be played; the reports then set a foul, a provisional result
 * and the flag that keeps the turn; EndTurn adds the fouls of the whole shot, hands out the
 * groups, closes the shot and raises the events. While mIsTurnContinue is set the shot is open; a
 * ball reported later still leaves the table but changes neither foul nor result.
 */
#include "match/rules/EightBallRules.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include <algorithm>
#include <numeric>

namespace Ordova {
inline namespace UI {
using OrdovaNetwork::PlayerGameResultType;
using enum OrdovaNetwork::EightBallFoul;

void EightBallRules::BeginTurn() {
    ForgetShot();
    mFirstBallHitType = BallType::None;
    mFaulType = NO_FAUL;
    EightballPocketedOnBreak = HasKnockedOff8 = mBallsShouldBeDetermined = false;
    mPocketedInShot.clear();
    // Fixed for the whole shot. With one ball of his group left, a player who pots it and then the
    // 8 in the same stroke still finds this false, and the 8 loses him the game.
    CanHitBall8 = HasCleared(mCurrentPlayer->PocketedBallType);
}

void EightBallRules::ResetTable() {
    mPocketedBalls.clear();
    mBallsOnTable.resize(15);
    std::iota(mBallsOnTable.begin(), mBallsOnTable.end(), 1);
}

// An open table counts as not cleared, so the 8 is barred until the player has a group.
bool EightBallRules::HasCleared(BallType group) const {
    return group != BallType::None && std::ranges::none_of(mBallsOnTable, [group](int number) {
               return V2PoolBall::DetermineBallType(number) == group;
           });
}

void EightBallRules::OnCueBallHit(Engine::SceneObject &other, Engine::SceneObject &) {
    if (!mIsTurnContinue) return;
    // Later contacts leave the first ball as it is; NormalShotHit then runs again on that same
    // ball and comes to the same verdict. The break has no rule about the first ball.
    if (!HasFirstContact()) mFirstBallHitType = PoolBall(other).BallType;
    if (!mIsBreakShot) NormalShotHit();
}

void EightBallRules::NormalShotHit() {
    const BallType group = mCurrentPlayer->PocketedBallType;
    if (mFirstBallHitType == BallType::Ball_8) {
        // CanHitBall8 is false without a group too, so hitting the 8 first is a foul on an open
        // table, where either group is allowed.
        if (!CanHitBall8) mFaulType = HIT_BALL8;
    } else if (group != BallType::None && mFirstBallHitType != group) {
        mFaulType = HIT_OTHER;
    }
}

void EightBallRules::OnBallPocketed(Engine::SceneObject &ball) {
    const V2PoolBall &pocketed = PoolBall(ball);
    const BallType type = pocketed.BallType;
    // Noted before anything else, because ReportPocketedBall below looks through this list and
    // passes its size on, and both must include this ball.
    mPocketedInShot.push_back(type);
    // On the break a ball other than the 8 keeps the turn but gives nobody a group.
    if (mIsTurnContinue) {
        mPocketOrJump = true;
        if (!mIsBreakShot)
            NormalShotBallPocketed(type);
        else if (type == BallType::Ball_8)
            BreakShotBall8Down();
        else
            mShouldPassTurn = false;
    }
    TakeOffTable(pocketed.BallNumber);
    ReportPocketedBall(type);
}

void EightBallRules::NormalShotBallPocketed(BallType type) {
    const BallType group = mCurrentPlayer->PocketedBallType;
    if (type == BallType::Ball_8) {
        // Provisional: IsGameOver ignores it until the shot is closed, and EndGame turns a Win
        // into Lost if there was a foul.
        mPlayerGameResult = CanHitBall8 ? PlayerGameResultType::Win : PlayerGameResultType::Lost;
    } else if (group == BallType::None) {
        // The player's group stays None until EndTurn, so a further pot in this shot overwrites
        // the choice: first Solids, then Stripes gives him Stripes.
        mBallsShouldBeDetermined = true;
        mShouldPassTurn = false;
        mCurrentPlayerBallType = type;
        mOpponentPlayerBallType = GetOppositeBallType(type);
    } else if (type == group) {
        mShouldPassTurn = false;
    }
}

void EightBallRules::BreakShotBall8Down() {
    EightballPocketedOnBreak = true;
    // Works together with LoseCueBall so that the order doesn't matter. Cue ball first:
    // CUEBALL_POCKETED becomes BREAK_FAUL here. The 8 first: BREAK_EIGHTBALL_POCKETED becomes
    // BREAK_FAUL there.
    mFaulType = IsFaul() ? BREAK_FAUL : BREAK_EIGHTBALL_POCKETED;
}

void EightBallRules::ReportPocketedBall(BallType type) {
    const auto is = [](BallType wanted) { return [wanted](BallType t) { return t == wanted; }; };
    // mBallTypesDetermined is set in EndTurn at the earliest, so the pot that wins a player his
    // group draws no remark.
    if (mBallTypesDetermined && !IsFaul() &&
        std::ranges::any_of(mPocketedInShot, is(mCurrentPlayer->PocketedBallType)) &&
        std::ranges::none_of(mPocketedInShot, is(BallType::Ball_8)))
        OnScoreGetted();

    const BallType mine = mPlayerManager.ThisPlayer()->PocketedBallType;
    if (mPlayerManager.IsItMyTurn() && type == mine) {
        const auto potted = std::ranges::count_if(
            mPocketedBalls, [mine](int number) { return V2PoolBall::DetermineBallType(number) == mine; });
        Logger::Log("SendPlayerState : MatchBallPotted" + std::to_string(potted), LogLevel::Debug_5);
        // Counts on the MatchBallPotted states having consecutive values: the third ball of the
        // group gives MatchBallPotted1 - 1 + 3, two above the first.
        mMatch.SendPlayerState(PlayerState(int(PlayerState::MatchBallPotted1) - 1 + potted));
    }
    // An 8 potted too early has already set Lost by now and doesn't count for the objectives.
    if (mPlayerGameResult != PlayerGameResultType::Lost)
        ReportPot(OrdovaService::ObjectiveType::PocketBallsInEightBallOnlineGame, int(mPocketedInShot.size()),
                  GameType::EightBall);
}

void EightBallRules::LoseCueBall(Foul foul) {
    if (!mIsTurnContinue) return;
    mPocketOrJump = true;
    mFaulType = EightballPocketedOnBreak ? BREAK_FAUL : foul;
}

void EightBallRules::OnBallJumpOffTable(Engine::SceneObject &ball) {
    const V2PoolBall &lost = PoolBall(ball);
    // Done before the check for an open shot, so that a ball that falls late is taken off as well.
    TakeOffTable(lost.BallNumber);
    if (!mIsTurnContinue) return;
    mPocketOrJump = true;
    if (lost.BallType != BallType::Ball_8)
        mFaulType = EightballPocketedOnBreak ? BREAK_FAUL : JUMP_OFF_TABLE;
    else if (mIsBreakShot)
        BreakShotBall8Down();
    else {
        // Outside the break an 8 off the table loses through the result, without setting a foul of
        // its own.
        mPlayerGameResult = PlayerGameResultType::Lost;
        HasKnockedOff8 = true;
    }
}

void EightBallRules::EndTurn() {
    if (mIsTurnContinue) {
        // Comes before the groups are given, since only a clean shot may give them. A foul already
        // noted is kept.
        if (!IsFaul()) mFaulType = FoulOfWholeShot(NO_FAUL, HIT_NONE, HIT_RAIL_BREAK, HIT_RAIL_NONE);
        if (!mBallTypesDetermined && mBallsShouldBeDetermined && !IsFaul())
            DetermineBallTypes(mCurrentPlayerBallType, mOpponentPlayerBallType);
        // IsGameOver answers true only for a closed shot, so this has to happen before the events
        // below are decided.
        mIsTurnContinue = mIsBreakShot = false;
    }
    // When the 8 alone wins the game, mShouldPassTurn is still set; IsGameOver then holds
    // OnTurnPassed back, and neither event is raised.
    const bool keepsTurn = !mShouldPassTurn && !IsFaul();
    if (keepsTurn && mPocketOrJump) OnScoreUpdated();
    if (!keepsTurn && !IsGameOver()) OnTurnPassed();
}

void EightBallRules::DetermineBallTypes(BallType currentBallType, BallType opponentBallType) {
    // Both players must have their groups before the message and the screen are updated, as these
    // read them from the players.
    mCurrentPlayer->PocketedBallType = currentBallType;
    mOpponentPlayer->PocketedBallType = opponentBallType;
    mBallTypesDetermined = true;
    DisplayMessageForBallTypes();
    mMatch.Screen->InitEightBallBed(mPlayerManager.ThisPlayer()->PocketedBallType);
}

void EightBallRules::DisplayMessageForBallTypes() {
    constexpr double seconds = 8;
    const bool hotseat = mMatch.TheMatchType == MatchType::Hotseat; // who sits at the screen is at the table
    const V2VantikPlayer &reader = hotseat ? *mCurrentPlayer : *mPlayerManager.ThisPlayer();
    // Below the lit half of a computer that goes on, a task would read as the computer's.
    const std::string words =
        &reader == mCurrentPlayer
            ? FormatText(Localization::Localize("ID_PotBalls"), reader.GetBallTypeSingularString(false))
            : FormatText(Localization::Localize("ID_YouAreBallType"), reader.GetBallTypePlural(false));
    // In hotseat both players read the same screen, so the message carries a name.
    mMatch.Screen->SetInfoMessage(hotseat ? mPlayerManager.NameOf(reader) : "", words, seconds);
}

// Meant for the two groups: whatever isn't Solids, None and the 8 included, gives Solids.
EightBallRules::BallType EightBallRules::GetOppositeBallType(BallType type) {
    return type == BallType::Solids ? BallType::Stripes : BallType::Solids;
}

bool EightBallRules::HasLostTurn() const {
    return (mShouldPassTurn || IsFaul()) && !IsGameOver();
}

bool EightBallRules::IsGameOver() const {
    return !mIsTurnContinue && mPlayerGameResult != PlayerGameResultType::NoResult;
}

void EightBallRules::EndGame() {
    // A player who may play the 8, pots it and then loses the cue ball has Win and
    // CUEBALL_POCKETED at once; here that becomes Lost, and SetPlayerResults gives the opponent
    // the Win.
    if (IsFaul() && mPlayerGameResult == PlayerGameResultType::Win)
        mPlayerGameResult = PlayerGameResultType::Lost;
    SetPlayerResults(mPlayerGameResult);
}

std::string EightBallRules::GetFoulText(bool toPlayer) const {
    // Indexed by the number of the foul, so the rows must keep the order of EightBallFoul, with no
    // foul at 0. A new foul needs its row at the same position.
    static constexpr Words foulTexts[] = {
        {"", ""},
        {"ID_SnookerYouHitWrong", "ID_HeHitWrong"},
        {"ID_YouNeedToHit", "ID_HeHitWrong"},
        {"ID_CueNotStrike", "ID_CueNotStrike"},
        {"ID_YouPottedCueBall", "ID_HePottedCueBall"},
        {"ID_YouDroppedBall", "ID_HeDroppedBall"},
        {"ID_NoHitRail", "ID_NoHitRail"},
        {"ID_NoHitRailBreak", "ID_NoHitRailBreak"},
        {"ID_YouFaulBreak", "ID_HeFaulBreak"},
        {"ID_BreakEightballPocketed", "ID_BreakEightballPocketed"},
    };
    return Tell(foulTexts[int(mFaulType)], toPlayer);
}

std::string EightBallRules::GetTask() const {
    // Asks the manager and not mCurrentPlayer, which may still be the player of the last shot. For
    // the same reason HasCleared looks at the table as it is now, where CanHitBall8 belongs to a
    // shot.
    const V2VantikPlayer &player = *mPlayerManager.CurrentPlayer();
    const BallType group = player.PocketedBallType;
    if (group == BallType::None) return Localization::Localize("ID_TaskOpenTable");
    if (HasCleared(group)) return Localization::Localize("ID_TaskEightBall");
    return FormatText(Localization::Localize("ID_TaskGroup"), player.GetBallTypeSingularString(false));
}

bool EightBallRules::CanHitBall(const Engine::SceneObject &ball) const {
    const BallType type = PoolBall(ball).BallType, group = mCurrentPlayer->PocketedBallType;
    if (type == BallType::Ball_8) return CanHitBall8;
    return group == BallType::None || type == group;
}

OrdovaNetwork::EightBallRuleData EightBallRules::GetEightBallRuleData() const {
    OrdovaNetwork::EightBallRuleData record;
    FillPool(record);
    record.FirstBallHitType = mFirstBallHitType;
    record.FaulType = mFaulType;
    record.LeftPlayerBalls.assign(7, 0);
    record.RightPlayerBalls.assign(7, 0);
    record.BallTypesDetermined = mBallTypesDetermined;
    record.BallsShouldBeDetermined = mBallsShouldBeDetermined;
    record.CurrentPlayerBallType = mCurrentPlayerBallType;
    record.OpponentPlayerBallType = mOpponentPlayerBallType;
    record.CanHitBall8 = CanHitBall8;
    record.EightballPocketedOnBreak = EightballPocketedOnBreak;
    return record;
}

// The counterpart of GetEightBallRuleData: a field added to one has to be added to the other, or
// the two devices judge differently.
void EightBallRules::UpdateEightBallRuleData(const OrdovaNetwork::EightBallRuleData &record) {
    TakePool(record);
    mFirstBallHitType = record.FirstBallHitType;
    mFaulType = record.FaulType;
    mBallTypesDetermined = record.BallTypesDetermined;
    mBallsShouldBeDetermined = record.BallsShouldBeDetermined;
    mCurrentPlayerBallType = record.CurrentPlayerBallType;
    mOpponentPlayerBallType = record.OpponentPlayerBallType;
    CanHitBall8 = record.CanHitBall8;
    EightballPocketedOnBreak = record.EightballPocketedOnBreak;
    // The groups were given in a shot that this device missed; who made it still has the turn.
    if (mBallTypesDetermined && mCurrentPlayer->PocketedBallType == BallType::None)
        DetermineBallTypes(mCurrentPlayerBallType, mOpponentPlayerBallType);
}

} // namespace UI
} // namespace Ordova
