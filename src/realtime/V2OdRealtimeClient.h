#pragma once
#include "engine/net/PeerLine.h"
#include "protocol/live/Messages.h"
#include "protocol/live/SentMessages.h"

namespace Ordova {
class GameServerLine;

// A device's end of the line to the game server, for one match: opens it, shows who the player is, and hands
// what comes to the match's session. Whether a lost line is opened again is the session's business; nothing
// that was sent meanwhile is missing then.
class V2OdRealtimeClient {
public:
    enum class ClientConnectionState {
        Uninitialized,
        ConnectingToGameserver,
        ConnectedToGameserver,
        Disconnected
    };
    enum class DisconnectCause { ExceptionOnConnect, DisconnectByServer, TimeoutDisconnect, Exception };

    // The token is a fingerprint: see AuthToken in GameServerLine.
    V2OdRealtimeClient(GameServerLine &session, std::string authToken);

    // Answers with AuthResponse or OnDisconnectedFromGameServer of the session, later.
    void ConnectToGameServer(const std::string &host, int port);
    void Disconnect(); // says goodbye; the session isn't told
    void Service();    // each frame
    bool IsConnectedAndReady() const { return mState == ClientConnectionState::ConnectedToGameserver; }
    ClientConnectionState State() const { return mState; }

    template <class... T>
    void Send(OrdovaNetwork::V2ServerRpcCode code, const T &...values) {
        const Engine::PeerMessage message = OrdovaNetwork::MakeMessage(code, values...);
        const bool isKept = IsKept(code);
        if (isKept) mSent.Add(message);
        if (mLine && (mIsInSession || !isKept)) mLine->Send(message);
    }
    // To a server that counts messages, too, with how many have come.
    template <class... T>
    void SendWithCount(OrdovaNetwork::V2ServerRpcCode code, const T &...values) {
        IsCounting ? Send(code, values..., mReceived) : Send(code, values...);
    }
    bool IsCounting = false;                     // the server does
    void BeginSession() { mIsInSession = true; } // the server knows him from now on
    bool CatchUp(int received);                  // the server has got so much; false: too much is missing

private:
    void Receive(const Engine::PeerMessage &message);
    void End(DisconnectCause cause, const std::string &why);

    GameServerLine &mSession;
    const std::string mAuthToken;
    std::unique_ptr<Engine::PeerLine> mLine;
    ClientConnectionState mState = ClientConnectionState::Uninitialized;
    double mServicedAt = 0; // seconds of real time
    double mSilence = 0;    // seconds without a word, while frames ran
    bool mIsInSession = false;
    OrdovaNetwork::SentMessages mSent;
    int mReceived = 0;
};

} // namespace Ordova
