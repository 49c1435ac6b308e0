#pragma once
#include "backend/RootService.h"
#include <string>

namespace Engine {
class WebSocket;
struct HttpAnswer;
} // namespace Engine
namespace Ordova {

// Keeps a line open over which the backend pushes events, from the login until the player leaves. What
// arrives goes to HubMessages; the game itself sends nothing. A line that breaks is opened again at once,
// then after ever longer pauses. What was pushed meanwhile follows, unless that took too long.
class SignalRConnection : public RootService<SignalRConnection> {
public:
    enum class State { Disconnected, Connecting, Connected, Reconnecting };

    void InitSignalRConnection(const std::string &token); // in place of an earlier login's
    void DisposeSignalRConnection();
    State ConnectionState() const { return mState; }

    void OnCreate() override;
    void OnFrame() override;

private:
    void Negotiate();
    void Join();
    void Read(const std::string &frame);
    void Lose(const std::string &why, bool isForgotten); // the hub may have forgotten us
    void Change(State state);
    // Asks the hub. Nobody is told of the answer once this line is lost or closed.
    void Ask(const std::string &what, std::function<void(const Engine::HttpAnswer &)> answered);
    std::string Address(const std::string &what) const;
    double Now() const { return World().RealTime(); }

    Engine::Ref<Engine::WebSocket> mSocket;
    State mState = State::Disconnected;
    std::string mToken;                             // of the login; empty: no line is wanted
    std::string mConnection, mMessage, mGroups;     // what the hub knows us by, and how far we have read
    double mLongestSilence = 0, mPatience = 0;      // seconds: between frames, and until the hub forgets us
    double mConnected = 0, mLost = 0, mNextTry = 0; // moments, in seconds
    double mPause = 0;                              // seconds before the next try but one
    bool mIsTrying = false;
    int mLine = 0; // counts them
};

} // namespace Ordova
