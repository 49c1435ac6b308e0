#pragma once
#include "server/live/LiveSession.h"
#include <memory>

namespace OrdovaServer {

// Live matches between two people. Knows who is on which line, and brings the two of a match together; the
// rest is LiveSession's.
//
// Whoever runs it opens a line for each device, passes on what comes, closes it once, and ticks. Nothing here
// knows sockets or clocks.
class GameServer {
public:
    explicit GameServer(LiveHouse &house) : mHouse(house) {}

    void Open(LiveLine &line) {
        mGuests[&line];
        Hear(line);
    }
    void Hear(LiveLine &line) { line.HeardAt = mNow; }
    void Receive(LiveLine &line, const Engine::PeerMessage &message);
    void Close(LiveLine &line, bool goodbye); // also after HangUp
    void Tick(double now);                    // seconds; at least each second
    // Somebody goes on to something else, and so leaves his match as by the menu.
    void Leave(const std::string &userId);
    bool HasSeat(const std::string &userId) const; // in a match that he hasn't left
    size_t Matches() const { return mSessions.size(); }

    using Messages = OrdovaNetwork::MessageTable<GameServer, OrdovaNetwork::V2ServerRpcCode>;
    static const Messages &Handlers(); // of what devices send before they have a seat

private:
    using Code = OrdovaNetwork::V2ClientRpcCode;
    struct Guest {
        std::string UserId; // once he has shown who he is
        std::shared_ptr<LiveSession> Session;
        int Seat = 0;
        int Poses = 0; // of his cue or the cue ball, in the second that began at
        double PosesSince = 0;
    };
    bool IsFlood(LiveLine &line, uint8_t code);

    void OnAuth(std::string tokenFingerprint);
    void OnJoinSession(OrdovaNetwork::ClientData client);
    void OnReconnectToSession(OrdovaNetwork::ReconnectToSessionData player, int session,
                              std::optional<int> received);
    void OnPing() { mLine->Send(MakeMessage(Code::PongClient)); }
    void SeatGuest(std::shared_ptr<LiveSession> session);
    std::shared_ptr<LiveSession> Find(const std::string &knownAs) const; // the newest
    std::shared_ptr<LiveSession> Open(const std::string &knownAs, const std::string &matchId, int firstSeat);

    LiveHouse &mHouse;
    double mNow = 0;
    std::map<LiveLine *, Guest> mGuests;
    std::vector<std::shared_ptr<LiveSession>> mSessions;
    int mLastSession = 0;
    LiveLine *mLine = nullptr; // whose message is being answered
};

} // namespace OrdovaServer
