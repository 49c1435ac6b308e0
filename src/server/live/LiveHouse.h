#pragma once
#include "foundation/BackendTypes.h"
#include "protocol/live/GameConstants.h"
#include "protocol/live/SessionRecords.h"
#include <map>
#include <optional>
#include <string>

namespace OrdovaServer {

struct LivePairing {              // two players whom the matchmaking brought together
    std::string Player1, Player2; // user ids
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    Ordova::MatchType MatchType = Ordova::MatchType::Normal;
    Ordova::Bet Bet = Ordova::Bet::Casual;
    std::string Gone{}; // one of them who won't come any more
};
struct LiveVerdict {
    Ordova::GameResultType Result = Ordova::GameResultType::Undefined; // undefined: nobody wins or loses
    bool PlayedToTheEnd = true;
    bool Conceded = false;
    bool IsPlayed = true; // somebody struck a ball
};

struct LiveRecharge { // of what ran dry in a match
    OrdovaNetwork::ItemIdData OutOfCharge;
    std::vector<OrdovaService::RechargedItemInformation> Recharged; // by itself, as its owner wished
};

// What the game server asks of those who keep accounts and pair players.
class LiveHouse {
public:
    virtual ~LiveHouse() = default;

    virtual std::string PlayerOf(const std::string &tokenFingerprint) = 0; // user id; empty: nobody's
    virtual bool HasLine(const std::string &player) = 0; // his game runs, and can be reached
    virtual std::optional<LivePairing> FindPairing(const std::string &matchId) = 0; // none once it is booked
    virtual int TargetOf(const LivePairing &match) { // points that win in carom
        return OrdovaNetwork::GameConstants::GetScoreLimit(match.GameType, match.Bet);
    }
    // Settles a match. A second call for it answers what the first one did.
    virtual OrdovaNetwork::V2GameOverData Book(const std::string &matchId, const LiveVerdict &verdict) = 0;
    // A match never began. Who came has waited for the other one; empty: nobody did.
    virtual void CallOff(const std::string &matchId, const std::string &whoCame) = 0;
    virtual std::string AgreeOnRematch(const std::string &matchId) = 0; // the new match's id; empty: refused
    virtual OrdovaNetwork::SessionItemData ItemsOf(const std::string &player) = 0;   // that he wears
    virtual double TurnTimeOf(const std::string &player, Ordova::GameType game) = 0; // seconds
    // Takes charges that his shots have used up, by item id.
    virtual LiveRecharge SpendCharges(const std::string &player, const std::map<std::string, int> &spent) = 0;
    // For a higher target score, from each player. Answers what they have left; none: one hasn't enough.
    virtual std::optional<std::pair<int, int>> TakeEnergy(const std::string &player1,
                                                          const std::string &player2, int energy) = 0;
};

} // namespace OrdovaServer
