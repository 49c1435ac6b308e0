#pragma once
#include "match/Forward.h"
#include "match/MatchLine.h"
#include <chrono>

namespace Ordova {
class UnresolvedHttpRequestManager;

// The line of a match that only this device plays, as the first player. It answers at once, in place of game
// server and opponent, and reports the result to the backend itself.
class LocalLine : public MatchLine {
public:
    explicit LocalLine(V2MultiSessionClient &client) : mClient(client) {}

    bool ConnectGameServer() override;
    void Leave() override; // a match against one who poses as a person is lost by it

    void SendEndFreeBall(int selectedBallType) override;
    void SendSyncTurn(const OrdovaNetwork::RuleRecord &record) override;
    void SendTimerExpired(int turnNumber) override;
    void SendSkipTurn() override;

    void SendGameResult(const OrdovaNetwork::GameResultData &claim) override;
    void SendLostByTimerExpire() override;
    void SendConcede() override;

    void SendEnergyMatchScoreOffer(int endScore, int energyFee) override;

private:
    V2VantikGameManager &Match() const;
    bool HasAccount() const; // on the backend, which can be reached
    UnresolvedHttpRequestManager &Unresolved() const;
    void Post(const OrdovaNetwork::GameResultData &claim);
    OrdovaService::MatchResultRequest MakeResultRequest(const OrdovaNetwork::GameResultData &claim) const;
    static std::string HashRequestId(const std::string &text);
    OrdovaNetwork::V2GameOverData
    OwnVerdict(const OrdovaNetwork::GameResultData &claim) const; // nobody gains anything

    V2MultiSessionClient &mClient;
    std::chrono::system_clock::time_point mMatchStartTime;
    double mBegan = 0;        // the same moment in seconds of real time
    bool mIsReported = false; // the match is decided, though the answer may not be there yet
};

} // namespace Ordova
