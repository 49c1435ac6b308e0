#pragma once
#include "foundation/ui/PanelOwner.h"
#include "protocol/DuelData.h"
#include "protocol/MatchRequest.h"
#include "protocol/ResponseCode.h"

namespace Ordova {
inline namespace UI {
class LobbyManager;

// Matches that friends invite each other to: one invitation that the player sent, and one that he got. Sits
// on the lobby's object; screens find it as World().Get<DuelController>().
class DuelController : public VantikBehaviour {
public:
    static constexpr double DUEL_TIMEOUT = 180; // seconds, the life of an invitation

    Engine::Event<> TargetChanged;
    // The friend who was invited and hasn't answered yet; empty: nobody.
    const std::string &LastDuelTargetId() const { return mLastDuelTargetId; }

    void SendDuelRequest(const std::string &friendId, GameType gameType);
    void SendDuelCanceledRequest(); // the next invitation or match ends it at the backend, too
    void ReplyToReceivedDuelRequest(bool accepted); // to the newest; accepting begins the match
    void AcceptDuel(const std::string &duelId);     // that a notification told of

    void OnCreate() override;
    void OnDestroy() override;

private:
    void SetTarget(const std::string &friendId);
    void OnDuelResponseReceived(const std::string &friendId, OrdovaService::ResponseCode status);
    void OnDuelRequestReceived(const OrdovaService::DuelRequestFromUser &invite);
    void OnSentDuelRequestAccepted(OrdovaService::MatchResponse match);
    void OnDuelResponseResponse(const OrdovaService::MatchResponse &match,
                                OrdovaService::ResponseCode status);
    void
    Reply(const std::string &duelId, bool accepted,
          std::function<void(const OrdovaService::MatchResponse &, OrdovaService::ResponseCode)> answered);
    void Begin(OrdovaService::MatchResponse match);
    bool IsLeaving() const; // into a match, or looks for one
    void Say(const char *title, const char *text, std::function<void()> closed = {});
    void SayOfBackend(OrdovaService::ResponseCode status, const char *outdated);

    std::string mLastDuelTargetId, mLastReceivedDuelId;
};

} // namespace UI
} // namespace Ordova
