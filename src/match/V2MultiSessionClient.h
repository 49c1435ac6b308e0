#pragma once
#include "backend/contracts/MatchData.h"
#include "foundation/VantikBehaviour.h"
#include "realtime/wire/RuleRecords.h"
#include "realtime/wire/SessionRecords.h"

namespace Ordova {
class WebApiConnection;
inline namespace UI {
class V2VantikGameManager;
}

// The match's line to the game server and, through it, to the opponent. Every match has one. There is no
// server yet: whatever is sent goes nowhere, and a match against a remote player never starts.
class V2MultiSessionClient : public VantikBehaviour {
public:
    Engine::Ref<V2VantikGameManager> GameManager;

    bool RepositionExists = false; // this device placed the cue ball; the server's echo is still due
    Engine::Vector3 LastRepositionPos{0};

    Engine::Ref<WebApiConnection> WebConnection() const;
    const OrdovaService::MatchData &MatchData() const; // of the match that is played

    virtual bool ConnectGameServer(); // false: no server
    virtual void SendHitBall(const OrdovaNetwork::HitBallData &) {}
    virtual void SendCueSync(const OrdovaNetwork::CueSyncData &) {}
    virtual void SendTurnStart(const OrdovaNetwork::TurnStartData &) {}
    virtual void SendEightBallSyncTurn(const OrdovaNetwork::EightBallRuleData &) {}
    virtual void SendNineBallSyncTurn(const OrdovaNetwork::NineBallRuleData &) {}
    virtual void SendCaromSyncTurn(const OrdovaNetwork::CaromRuleData &) {}
    virtual void SendSnookerSyncTurn(const OrdovaNetwork::SnookerRuleData &) {}
    virtual void SendEightBallRuleData(const OrdovaNetwork::EightBallRuleData &, bool /*fullSync*/) {}
    virtual void SendNineBallRuleData(const OrdovaNetwork::NineBallRuleData &, bool) {}
    virtual void SendCaromRuleData(const OrdovaNetwork::CaromRuleData &, bool) {}
    virtual void SendSnookerRuleData(const OrdovaNetwork::SnookerRuleData &, bool) {}
    virtual void SendConfirmSyncApprove() {}
    virtual void SendTimerExpired(int /*turnNumber*/) {}
    virtual void SendLostByTimerExpire() {}
    virtual void SendSkipTurn() {}
    virtual void SendConfirmTurnSkip() {}
    virtual void SendConcede() {}
    virtual void SendStartReposition() {}
    virtual void SendEndReposition(Engine::Vector3) {}
    virtual void SendRepositionSync(Engine::Vector3) {}
    virtual void SendEndFreeBall(int /*target*/) {}
    virtual void SendGameResult(const OrdovaNetwork::GameResultData &) {}
    virtual void SendChatMessage(const std::string &, bool /*isQuickChat*/) {}
    virtual void SendChatUsed() {}
    virtual void SendScore(int) {}
    virtual void SendRematchRequest() {}

    void ExecuteHitBall(const OrdovaNetwork::HitBallData &shot); // the opponent's
    void ReturnToLobby();
};

} // namespace Ordova
