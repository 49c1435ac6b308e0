#pragma once
#include "server/live/LiveHouse.h"
#include "server/live/LiveReferee.h"
#include "server/live/LiveSeat.h"
#include "server/live/LiveTally.h"

namespace OrdovaServer {

// One live match, from the first player who joins until both have left. Each device plays it whole; this
// passes on what the player on turn does, holds the two in step, and settles what they disagree on.
//
// Every event at the table (a shot, a placed cue ball, a lost turn) goes to the other device only when that
// one has dealt with the one before. While a player is away the match stands still; what he missed is told
// once he is back. Nobody waits for ever: who owes an answer for too long, or stays away, has lost.
//
// The game server calls it with the seat, 0 or 1, that a line belongs to.
class LiveSession {
public:
    // In a rematch the players come with the id of the match before; they learn the own one here.
    LiveSession(LiveHouse &house, std::string knownAs, std::string matchId, const LivePairing &pairing,
                int firstSeat, int id, const double &now);

    const int Id;
    const std::string KnownAs, MatchId;
    const int FirstSeat; // breaks
    int SeatOf(const std::string &userId) const; // -1: not his match
    bool IsForgotten() const;                    // nobody is left
    bool IsLineOf(int seat, const LiveLine &line) const { return mSeats[size_t(seat)].Line == &line; }
    const std::string &RematchId() const { return mRematchId; } // once both wanted one; MatchId's successor

    void Join(int seat, LiveLine &line, const OrdovaNetwork::ClientData &client);
    void Return(int seat, LiveLine &line, int received); // the messages that he got before
    void Lose(int seat, bool goodbye);
    void Receive(int seat, const Engine::PeerMessage &message);
    void Tick(); // at least each second

private:
    using Code = OrdovaNetwork::V2ClientRpcCode;
    using Messages = OrdovaNetwork::MessageTable<LiveSession, OrdovaNetwork::V2ServerRpcCode>;
    static const Messages &Handlers();
    LiveSeat &Speaker() { return mSeats[size_t(mSpeaker)]; } // whose message is being answered
    LiveSeat &Other() { return mSeats[size_t(1 - mSpeaker)]; }

    LiveSeat &OtherThan(const LiveSeat &seat) { return mSeats[&seat == &mSeats[0]]; }
    bool IsLagging(const LiveSeat &seat);
    bool IsFalseClaim(const LiveSeat &seat); // he says that he has won, alone, and hasn't

    void Start();
    void TellOfAbsence(LiveSeat &to, const LiveSeat &away);
    void Answer(int seat, const Engine::PeerMessage &message);
    void AnswerWaiting();
    bool MustWait(int seat, uint8_t code) const;
    void Distrust(const std::string &why); // ends the speaker's line

    // Turns.
    void OnTurnStart(OrdovaNetwork::TurnStartData turn);
    void OnStartReposition();
    void OnRepositionSync(Engine::Vector3 place);
    void OnEndReposition(Engine::Vector3 place);
    void OnCueSync(OrdovaNetwork::CueSyncData pose);
    void OnHitBall(OrdovaNetwork::HitBallData shot);
    void OnEndFreeBall(int ball);
    void OnTimerExpired(int turn);
    void OnSkipTurn();
    void OnConfirmTurnSkip();
    void EndTurnByClock(int turn);
    void OnScore(int score) { Speaker().Score = score; }

    // Agreement.
    template <class Rules>
    void OnSyncTurn(Rules rules);
    template <class Rules>
    void OnRuleData(Rules rules, bool fullSync);
    void OnConfirmSyncApprove(int received);
    bool MayAct(); // whether the speaker may do something at the table now
    void ExpectRecords(bool isPlacement = false);
    void Settle();
    void SettleTable(const OrdovaNetwork::RuleRecord &truth);
    void Approve(LiveSeat &seat);
    void HandOver(const OrdovaNetwork::RuleRecord &record, LiveSeat &to, bool fullSync);
    void SetRight(LiveSeat &astray);
    bool IsDisputed(); // once too often: the match ends

    // The end.
    void OnGameResult(OrdovaNetwork::GameResultData result);
    Ordova::GameResultType ResultByTally() const;
    void OnLostByTimerExpire();
    void OnConcede();
    void OnRematchRequest();
    void Finish(const LiveVerdict &verdict);
    void FinishAgainst(const LiveSeat &loser, bool playedToTheEnd, bool conceded = false);
    void Leave(LiveSeat &seat);
    void GiveUp(); // nobody wins

    // Between the players.
    void OnChatMessage(std::string text, bool isQuickChat);
    void OnScoreOffer(int score, int energy);
    void OnScoreOfferResponse(bool accepted);
    void OnEnergyOfferResponse(bool accepted, int) { OnScoreOfferResponse(accepted); }
    void RaiseTarget(); // once both devices judge by the same score
    void OnUpdateUserItems(OrdovaNetwork::ItemIdData recharged);
    void BookCharges(LiveSeat &seat);
    void TellItems();
    void OnPing() { Speaker().Tell(Code::PongClient); }
    void OnNotice() {} // for statistics that nobody keeps

    LiveHouse &mHouse;
    const LivePairing mPairing;
    const double &mNow; // seconds
    std::array<LiveSeat, 2> mSeats;
    int mSpeaker = 0;
    LiveReferee mReferee;
    LiveTally mTally;
    double mBegan, mLastEvent = 0;
    bool mIsStarted = false, mIsOver = false;
    std::optional<LiveVerdict> mVerdict; // it is over once that is booked
    bool mIsPlacement = false;           // the last event: after one, devices go on without approval
    int mTurns = 0;                      // that may have begun: one after each other event
    int mLastTurnExpired = 0, mLastTurnShot = 0;
    int mShooter = 0; // seat
    int mDisputes = 0;
    int mTrusted = 0; // the seat that was right when they last disagreed
    struct Offer {    // of a higher target score
        int Score = 0, Energy = 0;
        int From = 0; // seat
        bool IsAccepted = false;
    };
    std::optional<Offer> mOffer; // until it holds, or is declined
    int mTarget;
    std::string mRematchId;
};

} // namespace OrdovaServer
