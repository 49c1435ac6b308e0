#pragma once
#include "protocol/live/Messages.h"
#include "protocol/live/SentMessages.h"
#include "server/live/LiveCharges.h"

namespace OrdovaServer {

// A line to a device, as the game server sees it.
class LiveLine {
public:
    virtual ~LiveLine() = default;
    virtual void Send(const Engine::PeerMessage &message) = 0;
    virtual void HangUp(const std::string &why) = 0; // the line tells nothing more after this

    double HeardAt = 0; // seconds: any sign of life
};

// One player of a live match: his line, and how far his device is.
class LiveSeat {
public:
    OrdovaNetwork::ClientType Type = OrdovaNetwork::ClientType::Undefined;
    std::string UserId;
    OrdovaNetwork::ClientData Client; // as he joined

    LiveLine *Line = nullptr; // none: he is away
    double AwaySince = 0;     // seconds
    double SilentSince = 0;   // before that was noticed
    double ReachedAt = 0;     // before the match began: his game had a line, to here or to the hub
    int ReconnectsLeft = 3;
    bool HasLeft = false; // for good

    // Tells him now, or once he is back.
    template <class... T>
    void Tell(OrdovaNetwork::V2ClientRpcCode code, const T &...values) {
        Engine::PeerMessage message = OrdovaNetwork::MakeMessage(code, values...);
        if (Line) Line->Send(message);
        if (IsKept(code)) mSent.Add(std::move(message));
        mSentCount += IsKept(code);
    }
    int SentCount() const { return mSentCount; }
    int SentBeforeEnd = 0; // of the match
    bool CatchUp(int received) { return mSent.SendAgain(received, *Line); }

    // What he said and what isn't answered yet, in his order. Poses aren't counted.
    int Received = 0;
    int Shots = 0; // that his device knows of, his own and the other one's
    std::deque<Engine::PeerMessage> Waiting;

    // After each event both devices say how the table lies, and that they go on.
    OrdovaNetwork::TurnStartData Turn;
    bool OwesRecord = false;
    int OwesConfirms = 0;
    std::optional<OrdovaNetwork::RuleRecord> Record;
    bool IsIdle() const { return !OwesRecord && !OwesConfirms; }
    double LaggingSince = 0; // behind the other one, or owing something; 0: no

    // A device that went astray takes over the other one's match. What it says before it has is void.
    bool IsAstray = false;
    int TakesOverWith = 0; // the number of messages that it has then; 0: it isn't told yet

    double TurnTime = 0;  // seconds that he has
    double ExpiredAt = 0; // he said that the clock ran out in this turn; 0: no
    int Points = 0;       // before the shot that both devices are agreeing on
    int Errors = 0;       // times that his device was wrong
    LiveCharges Charges;
    int Talks = 0; // messages to the other player, lately
    double TalksSince = 0;
    bool WantsRematch = false;

private:
    OrdovaNetwork::SentMessages mSent;
    int mSentCount = 0;
};

} // namespace OrdovaServer
