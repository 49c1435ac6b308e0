#pragma once
#include "match/MatchLine.h"
#include "match/V2MultiSessionClient.h"
#include "realtime/V2OdRealtimeClient.h"
#include <deque>

namespace Ordova {
class MatchScreen;

// The line of a match against somebody at another device: over the game server that the matchmaking named.
// Joins the match's session, passes on what either side does, and brings the player back in when the line was
// lost.
//
// It lives on the object of V2MultiSessionClient, as long as the match's scene. A rematch is a new scene.
class GameServerLine : public VantikBehaviour, public MatchLine {
public:
    static void Install(); // once, by the main program
    static inline std::function<std::unique_ptr<Engine::PeerLine>(const std::string &host, int port,
                                                                  const std::string &application)>
        OpenLine = &Engine::PeerLine::Open; // a test opens another one

    void OnFrame() override;

    // ---- The match ----
    bool ConnectGameServer() override;
    void Leave() override;
    void SendRematchRequest() override;
    void EnableReconnect() override;
    void DisableReconnect() override { mReconnectUntil = 0; }
    void SendDisconnectToBackend(DisconnectType type) override;

    void SendTurnStart(const OrdovaNetwork::TurnStartData &turn) override;
    void SendStartReposition() override;
    void SendRepositionSync(Engine::Vector3 position) override;
    void SendEndReposition(Engine::Vector3 position) override;
    void SendEndFreeBall(int selectedBallType) override;
    void SendCueSync(const OrdovaNetwork::CueSyncData &pose) override;
    void SendHitBall(const OrdovaNetwork::HitBallData &shot) override;
    void SendSyncTurn(const OrdovaNetwork::RuleRecord &record) override;
    void SendConfirmSyncApprove() override;
    void SendScore(int score) override;
    void SendTimerExpired(int turnNumber) override;
    void SendSkipTurn() override;
    void SendConfirmTurnSkip() override;
    void SendGameResult(const OrdovaNetwork::GameResultData &result) override;
    void SendLostByTimerExpire() override;
    void SendConcede() override;
    void SendQuitRequest() override;
    void SendRuleData(const OrdovaNetwork::RuleRecord &record, bool fullSync) override;
    void SendChatMessage(const std::string &message, bool isQuickChat) override;
    void SendUpdateUserItems(const OrdovaNetwork::ItemIdData &rechargedItems) override;
    void SendEnergyMatchScoreOffer(int endScore, int energyFee) override;
    void SendEnergyMatchScoreOfferResponse(bool accepted, int energyFee) override;

    // ---- The client ----
    using MessageTable = OrdovaNetwork::MessageTable<GameServerLine, OrdovaNetwork::V2ClientRpcCode>;
    bool Takes(OrdovaNetwork::V2ClientRpcCode code) const; // now
    static const MessageTable &Messages();
    void OnDisconnectedFromGameServer(V2OdRealtimeClient::DisconnectCause cause);

private:
    V2VantikGameManager &Match() const { return *mConnection->GameManager; }
    MatchScreen &Screen() const;

    // The line itself.
    std::string AuthToken() const; // the fingerprint of the player's login, or of the one for all players
    void AuthResponse(OrdovaNetwork::V2AuthCode code);
    void JoinSession(); // also when the line was lost before the match began
    void TellOfJoining();
    void ReconnectToSession();
    void CantReconnect();
    void OpponentReconnected(std::string playerId, int reconnectsLeft, std::optional<int> received);
    void RepeatQuestion();
    void OpponentConnectionProblem(std::optional<int> seconds, std::optional<int> reconnectsLeft);
    void GetNewMatchId(std::string matchId);

    // What happens at the other device. It may be ahead: then this waits until the match here has got so far.
    void Follow(std::function<void()> act);
    void PlayActs();

    // The course of the match.
    void StartGameSession(OrdovaNetwork::StartSettingsData settings, std::optional<bool> countsMessages);
    void GetWaitingOpponentTimeout();
    void GetRepositionHitBallClient(OrdovaNetwork::HitBallData shot, Engine::Vector3 position);
    void GetHitBallClient(OrdovaNetwork::HitBallData shot);
    void NoteOpponentsHit(const OrdovaNetwork::HitBallData &shot);
    void GetEndRepositionClient(Engine::Vector3 position);
    void GetSessionItems(OrdovaNetwork::SessionItemData first, OrdovaNetwork::SessionItemData second, bool);
    void GetTurnTimerRunout(int turnNumber);
    template <class Rules>
    void ResetSyncData(OrdovaNetwork::RuleSyncData<Rules> data, bool fullSync);
    void GetOutOfSync();
    void GetGameOver(OrdovaNetwork::V2GameOverData data);
    void GetOpponentQuit();
    void StartRematch();

    Engine::Ref<V2MultiSessionClient> mConnection;
    std::optional<V2OdRealtimeClient> mClient;
    std::optional<int> mSession; // once the match has begun
    bool mHasJoined = false;     // and may wait for his opponent
    bool mIsEnding = false;      // no line is needed any more
    bool mHasChatted = false;
    bool mIsRematch = false;
    bool mIsMatchIdValid = true; // false: a rematch, whose id hasn't come yet
    bool mIsReported = false;    // to the backend, why the match was left
    int mReconnectsLeft = 3, mOpponentsReconnectsLeft = 3;
    double mReconnectUntil = 0, mNextTry = 0; // seconds of real time; 0: the player hasn't asked for it
    OrdovaNetwork::HitBallInfoData mLastHit;
    std::optional<Engine::Vector3> mPlaced; // where the player put the cue ball, until the server repeats it
    std::deque<std::function<void()>> mActs;
    bool mCostsEnergy = false; // the higher target that the other player has offered last
    bool mIsPaying = false;    // for it: it holds once his energy was taken
};

} // namespace Ordova
