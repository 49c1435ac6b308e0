#pragma once
#include "backend/TokenGenerator.h"
#include "server/live/LiveHouse.h"

namespace OrdovaServer {
class World;

// The accounts and pairings of this world, as the game server asks for them.
class LiveMatches : public LiveHouse {
public:
    explicit LiveMatches(World &world);

    std::string PlayerOf(const std::string &tokenFingerprint) override;
    std::optional<LivePairing> FindPairing(const std::string &matchId) override;
    OrdovaNetwork::V2GameOverData Book(const std::string &matchId, const LiveVerdict &verdict) override;
    std::string AgreeOnRematch(const std::string &matchId) override;
    std::pair<int, int> TakeEnergy(const std::string &player1, const std::string &player2,
                                   int energy) override;

private:
    World &mWorld;
    const OrdovaService::TokenGenerator mTokens;
};

} // namespace OrdovaServer
