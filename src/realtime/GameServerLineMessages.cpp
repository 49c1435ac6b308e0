#include "backend/WebApiConnection.h"
#include "match/MatchScreen.h"
#include "match/V2VantikGameManager.h"
#include "protocol/UserData.h"
#include "realtime/GameServerLine.h"
#include <utility>

// What the two sides of a match say to each other about the game.
namespace Ordova {
using namespace OrdovaNetwork;

// ---- To the game server ----

using Code = V2ServerRpcCode;

void GameServerLine::SendTurnStart(const TurnStartData &turn) {
    mPlaced.reset();
    mClient->Send(Code::GetTurnStart, turn);
}
void GameServerLine::SendStartReposition() {
    mClient->Send(Code::GetStartRepositionServer);
}
void GameServerLine::SendRepositionSync(Engine::Vector3 position) {
    mClient->Send(Code::GetRepositionSyncServer, position);
}
void GameServerLine::SendEndReposition(Engine::Vector3 position) {
    mPlaced = position;
    mClient->Send(Code::GetEndRepositionServer, position);
}
void GameServerLine::SendEndFreeBall(int selectedBallType) {
    mClient->Send(Code::GetEndFreeBallServer, selectedBallType);
}
void GameServerLine::SendCueSync(const CueSyncData &pose) {
    mClient->Send(Code::GetCueSyncServer, pose);
}
void GameServerLine::SendHitBall(const HitBallData &shot) {
    mLastHit = {shot, mConnection->MatchData().User->UserId, mLastHit.HitCount + 1};
    mClient->Send(Code::GetHitBallServer, shot);
}
void GameServerLine::SendSyncTurn(const RuleRecord &record) {
    const auto code = Code(int(Code::GetEightBallSyncTurn) + int(record.index()));
    std::visit([&](const auto &rules) { mClient->Send(code, rules); }, record);
}
void GameServerLine::SendRuleData(const RuleRecord &record, bool fullSync) {
    const auto code = Code(int(Code::GetEightBallRuleData) + int(record.index()));
    std::visit([&](const auto &rules) { mClient->Send(code, rules, fullSync); }, record);
}
void GameServerLine::SendConfirmSyncApprove() {
    mClient->SendWithCount(Code::ConfirmSyncApprove);
}
void GameServerLine::SendScore(int score) {
    mClient->Send(Code::GetScore, score);
}
void GameServerLine::SendTimerExpired(int turnNumber) {
    mClient->Send(Code::GetTimerExpired, turnNumber);
}
void GameServerLine::SendSkipTurn() {
    mClient->Send(Code::GetSkipTurn);
}
void GameServerLine::SendConfirmTurnSkip() {
    mClient->Send(Code::ConfirmTurnSkip);
}
void GameServerLine::SendGameResult(const GameResultData &result) {
    mClient->Send(Code::GetGameResult, result);
}
void GameServerLine::SendLostByTimerExpire() {
    mClient->Send(Code::GetLostByTimerExpire);
}
void GameServerLine::SendConcede() {
    mClient->Send(Code::GetConcede);
}
void GameServerLine::SendQuitRequest() {
    if (mClient && mClient->IsConnectedAndReady()) mClient->Send(Code::QuitRequest);
}
void GameServerLine::SendRematchRequest() {
    mClient->Send(Code::GetRematchRequest);
}
void GameServerLine::SendChatMessage(const std::string &message, bool isQuickChat) {
    mClient->Send(Code::GetChatMessage, message, isQuickChat);
    if (!std::exchange(mHasChatted, true)) mClient->Send(Code::GetChatUsed);
}

void GameServerLine::SendUpdateUserItems(const ItemIdData &rechargedItems) {
    mClient->Send(Code::GetUpdateUserItems, rechargedItems);
}
void GameServerLine::SendEnergyMatchScoreOffer(int endScore, int energyFee) {
    mClient->Send(Code::GetEnergyMatchScoreOffer, endScore, energyFee);
}
void GameServerLine::SendEnergyMatchScoreOfferResponse(bool accepted, int energyFee) {
    mIsPaying = accepted && mCostsEnergy;
    if (mIsPaying) return mClient->Send(Code::GetEnergyMatchScoreOfferResponse, accepted, energyFee);
    mClient->Send(Code::GetMatchScoreOfferResponse, accepted);
    if (accepted) Match().GetMatchScoreOfferResponse(true);
}

// ---- From the game server ----

bool GameServerLine::Takes(V2ClientRpcCode code) const {
    return Match().IsGameStarted || IsTakenBeforeStart(code);
}

const GameServerLine::MessageTable &GameServerLine::Messages() {
    using enum V2ClientRpcCode;
    using Line = GameServerLine;
    static const MessageTable messages = [] {
        MessageTable all;
        all.On(V2ClientRpcCode::Auth, &Line::AuthResponse);
        all.On(RequestSyncTurnData, [](Line &line) { line.Match().ClientSendSyncTurn(); });
        all.On(V2ClientRpcCode::CantReconnect, &Line::CantReconnect);
        all.On(V2ClientRpcCode::OpponentReconnected, &Line::OpponentReconnected);
        all.On(V2ClientRpcCode::OpponentConnectionProblem, &Line::OpponentConnectionProblem);
        all.On(V2ClientRpcCode::PongClient, [](Line &) {});
        all.On(V2ClientRpcCode::StartGameSession, &Line::StartGameSession);
        all.On(V2ClientRpcCode::GetHitBallClient, &Line::GetHitBallClient);
        all.On(V2ClientRpcCode::GetRepositionHitBallClient, &Line::GetRepositionHitBallClient);
        all.On(GetApproveSync, [](Line &line) { line.Match().ApproveSync(); });
        all.On(V2ClientRpcCode::GetOutOfSync, &Line::GetOutOfSync);
        all.On(GetStartRepositionClient,
               [](Line &line) { line.Follow([&line] { line.Match().ApplyStartReposition(); }); });
        all.On(V2ClientRpcCode::GetEndRepositionClient, &Line::GetEndRepositionClient);
        all.On(V2ClientRpcCode::GetGameOver, &Line::GetGameOver);
        all.On(GetCueSyncClient, [](Line &line, CueSyncData pose) { line.Match().ApplyCueSync(pose); });
        all.On(GetRepositionSyncClient,
               [](Line &line, Engine::Vector3 place) { line.Match().ApplyRepositionSync(place); });
        all.On(V2ClientRpcCode::GetTurnTimerRunout, &Line::GetTurnTimerRunout);
        all.On(GetTurnSkipped,
               [](Line &line, int turn) { line.Follow([&line, turn] { line.Match().TurnSkipped(turn); }); });
        all.On(GetSyncTurn, [](Line &line, SyncTurnData table) { line.Match().ApplySyncTurn(table, true); });
        all.On(V2ClientRpcCode::GetWaitingOpponentTimeout, &Line::GetWaitingOpponentTimeout);
        all.On(V2ClientRpcCode::GetOpponentQuit, &Line::GetOpponentQuit);
        all.On(GetRematchRequest, [](Line &line) { line.Screen().RematchRequest(); });
        all.On(V2ClientRpcCode::StartRematch, &Line::StartRematch);
        all.On(GetChatMessage, [](Line &line, std::string text, bool isQuickChat) {
            line.Screen().PostOpponentChatMessage(text, isQuickChat);
        });
        all.On(V2ClientRpcCode::GetNewMatchId, &Line::GetNewMatchId);
        all.On(GetEnableConcede, [](Line &line) { line.Match().AllowConcede(); });
        all.On(RequestResetSyncDataClient,
               [](Line &line, bool full) { line.Match().SendGameRuleData(full); });
        all.On(ResetEightBallSyncData, &Line::ResetSyncData<EightBallRuleData>);
        all.On(ResetNineBallSyncData, &Line::ResetSyncData<NineBallRuleData>);
        all.On(ResetCaromSyncData, &Line::ResetSyncData<CaromRuleData>);
        all.On(ResetSnookerSyncData, &Line::ResetSyncData<SnookerRuleData>);
        all.On(GetTurnSkipConfirm, [](Line &line) { line.Match().GetTurnSkipConfirm(); });
        all.On(GetEndFreeBallClient, [](Line &line, int ball) {
            line.Follow([&line, ball] { line.Match().ReceiveSelectedFreeBall(ball); });
        });
        all.On(V2ClientRpcCode::GetSessionItems, &Line::GetSessionItems);
        all.On(GetOutOfChargeItems, [](Line &line, ItemIdData items) {
            line.Match().ItemsRanOut(items);
            line.SendUpdateUserItems({}); // he knows
        });
        all.On(GetAutoRechargedItems,
               [](Line &line, std::vector<OrdovaService::RechargedItemInformation> items) {
                   line.Match().ItemsRecharged(items);
               });
        all.On(GetMatchScoreOffer, [](Line &line, int score) {
            line.mCostsEnergy = false;
            line.Screen().GetEnergyMatchScoreOffer(score, 0);
        });
        all.On(GetMatchScoreOfferResponse, [](Line &line, bool accepted) {
            line.mIsPaying = false;
            line.Match().GetMatchScoreOfferResponse(accepted);
        });
        all.On(GetEnergyMatchScoreOffer, [](Line &line, int score, int fee) {
            line.mCostsEnergy = true;
            line.Screen().GetEnergyMatchScoreOffer(score, fee);
        });
        all.On(GetEnergyMatchScoreOfferResponse, [](Line &line, bool accepted, int energy) {
            line.mIsPaying = false;
            line.Match().GetMatchScoreOfferResponse(accepted, energy);
        });
        all.On(GetNewEnergyResponse, [](Line &line, int energy) {
            line.mConnection->WebConnection()->UpdateUserEnergy(energy);
            if (std::exchange(line.mIsPaying, false)) line.Match().GetMatchScoreOfferResponse(true);
        });
        return all;
    }();
    return messages;
}

void GameServerLine::Follow(std::function<void()> act) {
    constexpr size_t most = 100; // nobody who plays is so far ahead
    if (mActs.size() < most) mActs.push_back(std::move(act));
    PlayActs();
}
void GameServerLine::PlayActs() {
    if (mIsEnding) mActs.clear();
    const auto isReady = [this] {
        const V2StateManager &states = *Match().GameStateManager;
        return Match().IsGameStarted && Match().AreBallsResting && !states.SyncRequest && !states.SyncSent;
    };
    while (!mActs.empty() && isReady()) {
        const auto act = std::move(mActs.front());
        mActs.pop_front();
        act();
    }
}

void GameServerLine::GetHitBallClient(HitBallData shot) {
    NoteOpponentsHit(shot);
    Follow([this, shot] { Match().ApplyHitCueBall(shot); });
}
void GameServerLine::GetRepositionHitBallClient(HitBallData shot, Engine::Vector3 position) {
    NoteOpponentsHit(shot);
    Follow([this, shot, position] { Match().ApplyRepositionHitBall(position, shot); });
}
void GameServerLine::NoteOpponentsHit(const HitBallData &shot) {
    mLastHit = {shot, mConnection->MatchData().Opponent->UserId, mLastHit.HitCount + 1};
}
void GameServerLine::GetEndRepositionClient(Engine::Vector3 position) {
    if (std::exchange(mPlaced, {})) return; // his own
    Follow([this, position] {
        Match().ReceiveEndReposition(position);
        mClient->Send(Code::EndPositionApplied);
    });
}

// Some servers tell them before the match begins.
void GameServerLine::GetSessionItems(SessionItemData first, SessionItemData second, bool) {
    const auto take = [this, first, second] { Match().UpdateUserItems(first, second); };
    Match().IsGameStarted ? take() : Follow(take);
}

// This device's clock decides: a turn that still has time goes on.
void GameServerLine::GetTurnTimerRunout(int turnNumber) {
    if (Match().IsTurnTimerExpired) Match().TurnTimerRunout(turnNumber);
}

template <class Rules>
void GameServerLine::ResetSyncData(RuleSyncData<Rules> data, bool fullSync) {
    mActs.clear(); // the table that comes has seen them
    Match().ApplyResetSync(data.RuleData, data.ResetSyncData, fullSync);
}

} // namespace Ordova
