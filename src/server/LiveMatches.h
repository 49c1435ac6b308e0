#pragma once
#include "server/live/LiveHouse.h"

namespace OrdovaServer {
class World;

// The accounts and pairings of this world, as the game server asks for them.
class LiveMatches : public LiveHouse {
public:
    explicit LiveMatches(World &world);

    std::string PlayerOf(const std::string &tokenFingerprint) override;
    bool HasLine(const std::string &player) override;
    std::optional<LivePairing> FindPairing(const std::string &matchId) override;
    OrdovaNetwork::V2GameOverData Book(const std::string &matchId, const LiveVerdict &verdict) override;
    void CallOff(const std::string &matchId, const std::string &whoCame) override;
    std::string AgreeOnRematch(const std::string &matchId) override;
    OrdovaNetwork::SessionItemData ItemsOf(const std::string &player) override;
    double TurnTimeOf(const std::string &player, Ordova::GameType game) override;
    LiveRecharge SpendCharges(const std::string &player, const std::map<std::string, int> &spent) override;
    std::optional<std::pair<int, int>> TakeEnergy(const std::string &player1, const std::string &player2,
                                                  int energy) override;

private:
    World &mWorld;
};

} // namespace OrdovaServer
