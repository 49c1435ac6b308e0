#include "realtime/V2OdRealtimeClient.h"
#include "engine/core/World.h"
#include "foundation/Logger.h"
#include "realtime/GameServerLine.h"
#include <algorithm>
#include <utility>

namespace Ordova {
using namespace OrdovaNetwork;
using Engine::PeerLine;

constexpr double MaxConnectionCheckTime = 10; // seconds without a word from the server
constexpr double LongestFrame = 0.5;          // seconds; a game that stood still longer didn't listen
constexpr const char *Application = "OrdovaGameServer1";

V2OdRealtimeClient::V2OdRealtimeClient(GameServerLine &session, std::string authToken)
    : mSession(session), mAuthToken(std::move(authToken)) {}

void V2OdRealtimeClient::ConnectToGameServer(const std::string &host, int port) {
    mLine = GameServerLine::OpenLine(host, port, Application);
    mIsInSession = false;
    mState = ClientConnectionState::ConnectingToGameserver;
    mServicedAt = mSession.World().RealTime();
    mSilence = 0;
}

void V2OdRealtimeClient::Disconnect() {
    mLine.reset();
    mState = ClientConnectionState::Disconnected;
}

void V2OdRealtimeClient::Service() {
    if (!mLine) return;
    const double now = mSession.World().RealTime();
    mSilence += std::min(now - std::exchange(mServicedAt, now), LongestFrame);
    for (const PeerLine::News &news : mLine->Take()) {
        mSilence = 0;
        if (news.Kind == PeerLine::News::IsOpen) Send(V2ServerRpcCode::Auth, mAuthToken);
        if (news.Kind == PeerLine::News::IsMessage) Receive(news.Message);
        if (news.Kind == PeerLine::News::IsEnd)
            End(news.Why == PeerLine::End::Unreachable ? DisconnectCause::ExceptionOnConnect
                : news.Why == PeerLine::End::ByServer  ? DisconnectCause::DisconnectByServer
                                                       : DisconnectCause::Exception,
                news.Reason);
        if (!mLine) return; // a message ended it
    }
    if (mSilence > MaxConnectionCheckTime) End(DisconnectCause::TimeoutDisconnect, "the server is silent");
}

void V2OdRealtimeClient::Receive(const Engine::PeerMessage &message) {
    const auto code = V2ClientRpcCode(message.Code);
    if (code == V2ClientRpcCode::Auth) mState = ClientConnectionState::ConnectedToGameserver;
    if (IsKept(code)) ++mReceived;
    if (!mSession.Takes(code) || !GameServerLine::Messages().Handle(mSession, message))
        Logger::LogWarning("The game server's message " + std::to_string(message.Code) + " makes no sense.");
}

void V2OdRealtimeClient::End(DisconnectCause cause, const std::string &why) {
    Logger::Log("The line to the game server ended: " + why);
    mLine->Abandon(); // he hasn't left
    Disconnect();
    mSession.OnDisconnectedFromGameServer(cause);
}

bool V2OdRealtimeClient::CatchUp(int received) {
    return mSent.SendAgain(received, *mLine);
}

} // namespace Ordova
