#pragma once
#include "protocol/live/ShotRecords.h"
#include <variant>

// How a discipline's judge describes the outcome of a shot. The judge fills the record from its own fields,
// the state machine's and the game manager's ball snapshot.
namespace OrdovaNetwork {

struct EightBallRuleData {
    PlayerGameResultType PlayerGameResult = PlayerGameResultType::Win;
    std::vector<int> BallsOnTable;
    bool IsTurnContinue = false;
    EightBallType FirstBallHitType = EightBallType::None;
    EightBallFoul FaulType = EightBallFoul::NO_FAUL;
    bool IsBreakShot = false;
    bool ShouldPassTurn = false;
    std::vector<int> LeftPlayerBalls;  // of this device's player: seven slots, empty ones hold 0
    std::vector<int> RightPlayerBalls; // of the other player, likewise
    bool BallTypesDetermined = false;
    bool BallsShouldBeDetermined = false; // by this shot
    EightBallType CurrentPlayerBallType = EightBallType::None;
    EightBallType OpponentPlayerBallType = EightBallType::None;
    bool PocketOrJump = false; // a ball was pocketed or left the table
    std::vector<int> RailedBalls;
    bool CueBallRailed = false;
    bool CanHitBall8 = false;
    bool EightballPocketedOnBreak = false;
    std::vector<int> PocketedBalls;
    int CurrentState = 0;
    int PreviousState = 0;
    bool SyncSent = false;
    bool Reposition = false; // the cue ball is being placed by hand
    OrdovaNetwork::SyncTurnData SyncTurnData;
};

struct NineBallRuleData {
    PlayerGameResultType PlayerGameResult = PlayerGameResultType::Win;
    std::vector<int> BallsOnTable;
    bool IsTurnContinue = false;
    bool ShouldPassTurn = false;
    int LowestBallNumber = 0;
    int FirstBallHitNumber = 0;
    std::vector<int> RailedBalls;
    bool CueBallRailed = false;
    NineBallFoul FaulType = NineBallFoul::NoFoul;
    bool IsBreakShot = false;
    bool PocketOrJump = false;
    bool NineBallOut = false;       // pocketed or off the table
    std::vector<int> PocketedBalls; // without the 9
    int CurrentState = 0;
    int PreviousState = 0;
    bool SyncSent = false;
    bool Reposition = false;
    OrdovaNetwork::SyncTurnData SyncTurnData;
};

struct SnookerBallData {
    int BallId = 0;
    BallState SnookerBallState = BallState::OnTable;
    bool RespotRequest = false;

    bool operator==(const SnookerBallData &) const = default;
};

struct SnookerFoul {
    SnookerFoulType Foul = SnookerFoulType::NoFoul;
    SnookerPenaltyType Penalty = SnookerPenaltyType::None;

    bool operator==(const SnookerFoul &) const = default;
};

struct FoulsInRow { // in six-red, where too many give the other player the cue ball anywhere on the table
    int OfCurrent = 0, OfOther = 0; // players
    bool GiveTable = false;         // the last one was too many

    bool operator==(const FoulsInRow &) const = default;
};

struct SnookerRuleData { // of six-red snooker too
    bool IsTurnContinue = false;
    bool ShouldPassTurn = false;
    SnookerBallType FirstBallType = SnookerBallType::None;
    std::vector<SnookerBallData> Balls;
    std::vector<SnookerBallData> RespotBalls; // colours that wait to be put back
    bool ColoredTurn = false;
    bool OneMoreTimeAllColors = false;
    bool HasRespot = false;
    bool LastBall = false;
    SnookerFoul SnookyFoul;
    int Point = 0;
    int Penalty = 0;
    std::vector<SnookerBallType> BallOnTypes;
    bool CanSkipTurn = false;
    bool SkipTurn = false;
    bool TimerRunout = false;
    bool BreakFoul = false;
    int CurrentState = 0;
    int PreviousState = 0;
    bool SyncSent = false;
    bool Reposition = false;
    bool IsFreeBall = false;
    SnookerBallType SelectedFreeBall = SnookerBallType::None;
    OrdovaNetwork::SyncTurnData SyncTurnData;
    OrdovaNetwork::FoulsInRow FoulsInRow;
};

struct CaromRuleData { // of three-cushion too
    bool IsTurnContinue = false;
    CaromFoul FaulType = CaromFoul::NoFoul;
    bool ShouldPassTurn = false;
    bool HitRedBall = false;
    bool HitOpponentCueBall = false;
    bool Scored = false;
    bool IsThreeCushion = false;
    bool IsBreakShot = false;
    int RailHits = 0; // of the cue ball
    bool InningEnd = false;
    CaromBallType CurrentCueBall = CaromBallType::White;
    CaromBallType OpponentCueBall = CaromBallType::White;
    int CurrentState = 0;
    int PreviousState = 0;
    bool SyncSent = false;
    OrdovaNetwork::SyncTurnData SyncTurnData;
};

// What the judge of any discipline sends. The order is that of the game server's codes for them.
using RuleRecord = std::variant<EightBallRuleData, NineBallRuleData, CaromRuleData, SnookerRuleData>;

// The server's word on where a match stands, with the judge's record that belongs to it.
template <class Rules>
struct RuleSyncData {
    Rules RuleData;
    OrdovaNetwork::ResetSyncData ResetSyncData;
};
using EightBallSyncData = RuleSyncData<EightBallRuleData>;
using NineBallSyncData = RuleSyncData<NineBallRuleData>;
using CaromSyncData = RuleSyncData<CaromRuleData>;
using SnookerSyncData = RuleSyncData<SnookerRuleData>;

} // namespace OrdovaNetwork
