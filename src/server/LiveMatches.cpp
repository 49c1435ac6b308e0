#include "server/LiveMatches.h"
#include "backend/WebConfig.h"
#include "engine/storage/Files.h"
#include "server/Matches.h"
#include "server/World.h"

namespace OrdovaServer {
using OrdovaNetwork::V2GameOverData;

static std::string TokenSalt() {
    return Ordova::WebConfig::Read(Engine::ContentFolder() / "config/web.txt").TokenSalt;
}
LiveMatches::LiveMatches(World &world) : mWorld(world), mTokens(TokenSalt()) {}

std::string LiveMatches::PlayerOf(const std::string &tokenFingerprint) {
    for (Rows tokens = mWorld.Store.Sql.Run("SELECT owner FROM records WHERE kind = ?", Session::Kind);
         tokens.Next();)
        if (mTokens.GenerateSha1(tokens.Text(0)) == tokenFingerprint)
            return mWorld.Store.Read<Session>(tokens.Text(0))->UserId;
    return {};
}

std::optional<LivePairing> LiveMatches::FindPairing(const std::string &matchId) {
    const auto match = mWorld.Store.Read<LiveMatch>(matchId);
    if (!match || match->Result) return {}; // over: nobody sits down to it again
    return *match;
}

V2GameOverData LiveMatches::Book(const std::string &matchId, const LiveVerdict &verdict) {
    V2GameOverData data;
    mWorld.Do([&](Visit &visit) { data = BookLiveMatch(visit, matchId, verdict); });
    return data;
}

std::string LiveMatches::AgreeOnRematch(const std::string &matchId) {
    auto next = mWorld.Store.Read<LiveMatch>(matchId);
    if (!next || next->Bet == Ordova::Bet::Ranked) return {}; // each round is paid for
    const std::string id = RandomGuid();
    next->Agreed = mWorld.Clock();
    next->Result.reset();
    mWorld.Do([&](Visit &visit) {
        visit.Of<LiveMatch>(id) = *next;
        for (const std::string &player : {next->Player1, next->Player2})
            visit.Of<ComputerMatches>(player).LastPairing = id;
    });
    return id;
}

std::pair<int, int> LiveMatches::TakeEnergy(const std::string &player1, const std::string &player2,
                                            int energy) {
    std::pair<int, int> left;
    mWorld.Do([&](Visit &visit) {
        const auto take = [&](const std::string &player) {
            int &count = visit.PlayerById(player).User.EnergyCount;
            return count = std::max(count - energy, 0);
        };
        left = {take(player1), take(player2)};
    });
    return left;
}

} // namespace OrdovaServer
