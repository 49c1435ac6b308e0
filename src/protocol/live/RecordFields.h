#pragma once
#include "protocol/live/RuleRecords.h"
#include "protocol/live/SessionRecords.h"
#include <concepts>
#include <tuple>

// The fields of each record in the order in which they travel: the one list that Pack and Unpack go by. The
// other end may be of another build, so the order never changes.
namespace OrdovaNetwork {

template <class T, class Record>
concept Is = std::same_as<std::remove_const_t<T>, Record>;

template <class... T>
std::tuple<T...> List(T &&...fields) { // references to fields, and the forms below
    return {std::forward<T>(fields)...};
}

// Forms that differ from those of a field's type.
template <class T>
struct Single { // four bytes of a number that is a double here
    T &Number;
};
template <class T>
struct Fixed { // a whole number or an enumeration in four bytes, however small it is
    T &Number;
};
template <class T>
struct Id { // a text that must be an id
    T &Text;
};
template <class T>
struct RawIds { // a list of ids, each as its 16 bytes
    T &Texts;
};
template <class T>
struct Inline { // a record's fields without its size
    T &Record;
};
template <class T>
struct Tail { // a last record that older builds don't know; it doesn't travel while it says nothing
    T &Record;
};

// ---- Places and rotations that travel by themselves ----

auto FieldsOf(Is<Engine::Vector3> auto &v) {
    return List(Single{v.x}, Single{v.y}, Single{v.z});
}
auto FieldsOf(Is<Engine::Quaternion> auto &q) { // within a record w comes last
    return List(Single{q.w}, Single{q.x}, Single{q.y}, Single{q.z});
}

// ---- Shots ----

auto FieldsOf(Is<HitBallData> auto &r) {
    return List(r.ForceDirection, r.ForcePosition, Single{r.CuePower});
}
auto FieldsOf(Is<HitBallInfoData> auto &r) {
    return List(Inline{r.Shot}, r.PlayerId, r.HitCount);
}
auto FieldsOf(Is<CueSyncData> auto &r) {
    return List(r.Position, r.Rotation, Single{r.Power}, r.SpinPos);
}
auto FieldsOf(Is<CueData> auto &r) {
    return List(Id{r.ItemId});
}
auto FieldsOf(Is<TransformData> auto &r) {
    return List(r.ID, r.State, r.Position, r.Rotation);
}
auto FieldsOf(Is<TurnStartData> auto &r) {
    return List(r.TurnNumber, r.CurrentPlayer);
}

// ---- Judges ----

auto FieldsOf(Is<SyncTurnData> auto &r) {
    return List(r.CurrentPlayerID, r.BallArray);
}
auto FieldsOf(Is<ResetSyncData> auto &r) {
    return List(r.CurrentPlayerID, r.BallArray, r.CurrentPlayerScore, r.OtherPlayerScore, r.TurnNumber,
                r.CurrentGameState, r.PreviousGameState, r.SyncSent);
}
auto FieldsOf(Is<EightBallRuleData> auto &r) {
    return List(r.PlayerGameResult, r.BallsOnTable, r.IsTurnContinue, r.FirstBallHitType, r.FaulType,
                r.IsBreakShot, r.ShouldPassTurn, r.LeftPlayerBalls, r.RightPlayerBalls, r.BallTypesDetermined,
                r.BallsShouldBeDetermined, r.CurrentPlayerBallType, r.OpponentPlayerBallType, r.PocketOrJump,
                r.RailedBalls, r.CueBallRailed, r.CanHitBall8, r.EightballPocketedOnBreak, r.PocketedBalls,
                r.CurrentState, r.PreviousState, r.SyncSent, r.Reposition, r.SyncTurnData);
}
auto FieldsOf(Is<NineBallRuleData> auto &r) {
    return List(r.PlayerGameResult, r.BallsOnTable, r.IsTurnContinue, r.ShouldPassTurn, r.LowestBallNumber,
                r.FirstBallHitNumber, r.RailedBalls, r.CueBallRailed, r.FaulType, r.IsBreakShot,
                r.PocketOrJump, r.NineBallOut, r.PocketedBalls, r.CurrentState, r.PreviousState, r.SyncSent,
                r.Reposition, r.SyncTurnData);
}
auto FieldsOf(Is<SnookerBallData> auto &r) {
    return List(r.BallId, r.SnookerBallState, r.RespotRequest);
}
auto FieldsOf(Is<FoulsInRow> auto &r) {
    return List(r.OfCurrent, r.OfOther, r.GiveTable);
}
auto FieldsOf(Is<SnookerRuleData> auto &r) {
    return List(r.IsTurnContinue, r.ShouldPassTurn, r.FirstBallType, r.Balls, r.RespotBalls, r.ColoredTurn,
                r.OneMoreTimeAllColors, r.HasRespot, r.LastBall, r.SnookyFoul.Foul, r.SnookyFoul.Penalty,
                r.Point, r.Penalty, r.BallOnTypes, r.CanSkipTurn, r.SkipTurn, r.TimerRunout, r.BreakFoul,
                r.CurrentState, r.PreviousState, r.SyncSent, r.Reposition, r.SelectedFreeBall, r.IsFreeBall,
                r.SyncTurnData, Tail{r.FoulsInRow});
}
auto FieldsOf(Is<CaromRuleData> auto &r) {
    return List(r.IsTurnContinue, r.FaulType, r.ShouldPassTurn, r.HitRedBall, r.HitOpponentCueBall, r.Scored,
                r.IsThreeCushion, r.IsBreakShot, r.RailHits, r.InningEnd, r.CurrentCueBall, r.OpponentCueBall,
                r.CurrentState, r.PreviousState, r.SyncSent, r.SyncTurnData);
}
template <class T>
    requires requires(T &r) { r.RuleData, r.ResetSyncData; }
auto FieldsOf(T &r) {
    return List(r.RuleData, r.ResetSyncData);
}

// ---- Sessions ----

auto FieldsOf(Is<ClientData> auto &r) {
    return List(r.PlayerId, r.OpponentId, r.GameType, r.MatchType, r.Bet, r.RoomId, r.ClientType,
                r.ClientCueData, r.Level, r.Elo, Id{r.MatchId}, r.IsRematch, r.LastGameBreak, r.IsChallenger,
                Fixed{r.DuelType});
}
auto FieldsOf(Is<StartSettingsData> auto &r) {
    return List(r.PlayerClientType, r.TheGameType, r.TheMatchType, r.TurnIndex, r.ServerInfo, r.SessionId);
}
auto FieldsOf(Is<ReconnectToSessionData> auto &r) {
    return List(r.LastHit, r.RepositionExists, r.RepositionPosition, r.PlayerId);
}
auto FieldsOf(Is<SessionUserItemData> auto &r) {
    return List(Id{r.ItemId}, r.ItemClass, r.Name, r.Description, r.Power, r.Spin, r.Helper, r.Time,
                r.XPBoost, r.ShopItemType, r.Amount, r.Equipped, r.MaxAmount, r.ImageName);
}
auto FieldsOf(Is<SessionItemData> auto &r) {
    return List(r.PlayerItems, r.Chips, r.Gold);
}
auto FieldsOf(Is<ItemIdData> auto &r) {
    return List(RawIds{r.ItemIds});
}
auto FieldsOf(Is<OrdovaService::RechargedItemInformation> auto &r) {
    return List(Id{r.Id}, r.Description, r.RechargeType, r.RechargeAmount);
}
auto FieldsOf(Is<GameResultData> auto &r) {
    return List(r.Result);
}
auto FieldsOf(Is<V2GameOverData> auto &r) {
    return List(r.Win, r.P1Elo, r.P2Elo, r.P1Chips, r.P2Chips, Fixed{r.P1XP}, Fixed{r.P2XP}, r.P1EloDif,
                r.P2EloDif, Fixed{r.P1ChipDif}, Fixed{r.P2ChipDif}, Fixed{r.P1XpDif}, Fixed{r.P2XpDif},
                r.P1EloBoost, r.P2EloBoost, r.P1EloProtect, r.P2EloProtect, Fixed{r.P1XPBoost},
                Fixed{r.P2XPBoost}, r.Conceded, r.Result, r.NormalFinished, r.P1MatchRewards,
                r.P2MatchRewards, r.P1WinProgress, r.P2WinProgress, r.P1DivisionEnteredName,
                r.P2DivisionEnteredName);
}

} // namespace OrdovaNetwork
