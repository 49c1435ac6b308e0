#pragma once
#include "engine/math/Math.h"
#include "foundation/BackendTypes.h"
#include "protocol/live/RuleRecords.h"
#include "protocol/live/SessionRecords.h"
#include <string>

namespace Ordova {

// The line to the opponent, and to the game server between the two. V2MultiSessionClient has one for each
// match, and says who makes it. The match tells it everything and doesn't ask who listens; what comes back
// goes to the operations of V2VantikGameManager and MatchScreen. As it stands, this one is silent: it is the
// base of stand-ins in tests.
//
// A line may answer before a call of it returns.
class MatchLine {
public:
    virtual ~MatchLine() = default;

    // The session. The answer to connecting is StartGame, later.
    virtual bool ConnectGameServer() { return false; } // false: there is nobody to play with
    virtual void Leave() {}                            // the player goes to the lobby
    virtual void SendRematchRequest() {}
    virtual void EnableReconnect() {} // the player wants back into the match
    virtual void DisableReconnect() {}
    virtual void SendDisconnectToBackend(DisconnectType) {}

    // One turn, in the order in which things happen. Places are on the simulated table, in its units.
    virtual void SendTurnStart(const OrdovaNetwork::TurnStartData &) {}
    virtual void SendStartReposition() {}
    virtual void SendRepositionSync(Engine::Vector3 /*position*/) {} // the marker, at most once a second
    virtual void SendEndReposition(Engine::Vector3 /*position*/) {}
    virtual void SendEndFreeBall(int /*selectedBallType*/) {} // answer: ApplySelectedFreeBall
    virtual void SendCueSync(const OrdovaNetwork::CueSyncData &) {}
    virtual void SendHitBall(const OrdovaNetwork::HitBallData &) {}
    virtual void SendSyncTurn(const OrdovaNetwork::RuleRecord &) {} // answer: ApproveSync, or what to mend
    virtual void SendConfirmSyncApprove() {}
    virtual void SendScore(int) {}

    // Turns that end without a shot.
    virtual void SendTimerExpired(int /*turnNumber*/) {} // answer: TurnTimerRunout
    virtual void SendSkipTurn() {}                       // answer: TurnSkipped
    virtual void SendConfirmTurnSkip() {}                // to the other player's

    // The end. The answer is GameOver.
    virtual void SendGameResult(const OrdovaNetwork::GameResultData &) {}
    virtual void SendLostByTimerExpire() {}
    virtual void SendConcede() {}

    virtual void SendRuleData(const OrdovaNetwork::RuleRecord &, bool /*fullSync*/) {} // see SendGameRuleData
    virtual void SendChatMessage(const std::string &, bool /*isQuickChat*/) {}
    virtual void SendQuitRequest() {} // he thinks about leaving, or leaves the result

    // Carom: to play on to a higher score. The answer to an offer, for both players once one has accepted, is
    // GetMatchScoreOfferResponse.
    virtual void SendEnergyMatchScoreOffer(int /*endScore*/, int /*energyFee*/) {}
    virtual void SendEnergyMatchScoreOfferResponse(bool /*accepted*/, int /*energyFee*/) {}

    // These items of the player have new charges. The answer is UpdateUserItems.
    virtual void SendUpdateUserItems(const OrdovaNetwork::ItemIdData &) {}
};

} // namespace Ordova
