#pragma once
#include "backend/ResponseResult.h"
#include "foundation/VantikBehaviour.h"
#include "protocol/MatchRequest.h"

namespace Ordova {
inline namespace UI {

// Looks for an opponent: asks the backend every second until it names one, says that nobody came, or refuses.
// Screens find it as World().Get<Matchmaking>().
class Matchmaking : public VantikBehaviour {
public:
    static constexpr double MATCH_REQUEST_INTERVAL = 1; // seconds
    using Answer = OrdovaService::ResponseResult<OrdovaService::MatchResponse>;

    Engine::Event<> SearchBegan;
    // One of these ends the search, once. A refusal has been explained to the player already, if it needs to
    // be.
    Engine::Event<const OrdovaService::MatchResponse &> OnMatchFound; // a person
    Engine::Event<const OrdovaService::MatchResponse &> OnNobodyCame; // a made-up opponent takes the match
    Engine::Event<> OnMatchfindingQueueLeft; // the player didn't want to wait any more
    Engine::Event<> OnRefused;

    void OnCreate() override;
    void OnDestroy() override;

    void EnterMatchfindingQueue(GameType gameType, Bet bet);
    void ExitMatchfindingQueue(); // does nothing once an opponent was found
    bool IsInMatchfindingQueue() const { return mIsSearching; }
    bool MatchFound() const { return mMatchFound; }

private:
    void SendMatchRequest(bool firstTime);
    void SendCancellation(std::function<void(const Answer &)> answered);
    void AskAgain();
    void OnMatchResponse(Answer result);
    void SpendEnergy();
    void ExplainRefusal(OrdovaService::ResponseCode status);
    OrdovaService::MatchRequest NewRequest() const;

    GameType mGameType = GameType::EightBall;
    Bet mBet = Bet::Ranked;
    int mSearch = 0; // answers to earlier ones change nothing
    bool mIsSearching = false, mIsLeaving = false, mMatchFound = false;
};

} // namespace UI
} // namespace Ordova
