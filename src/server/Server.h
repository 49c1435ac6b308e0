#pragma once
#include "server/Faults.h"
#include "server/Http.h"
#include "server/World.h"
#include <functional>
#include <memory>

namespace OrdovaServer {

// One world, reachable on the loopback address:
//
//     api/PATH          calls (POST), see Answers.h
//     signalr/          the hub
//     content/PATH      pictures and lists of the content host
//     crossdomain.xml   the answer to a game that asks whether there is a network
//     makeroom          ends an idle server (POST); a busy one refuses with 409
//
// and, on a port of its own (World::LivePort), the game server for live matches.
//
// One thread runs it, and nothing else may touch it meanwhile, but through Do.
class Server {
public:
    struct Ports {
        uint16_t Http = 0, Live = 0; // 0: any free one
    };
    explicit Server(const std::string &file = ":memory:", Ports ports = {0, 0}); // throws Store::Unreadable
    ~Server();
    uint16_t Port() const;

    void Run();                                   // until it is stopped, or nobody has needed it for a minute
    void Stop();                                  // from any thread
    void Do(const std::function<void()> &action); // from another thread, on the server's own; waits for it
    void CountIdleSecond();                       // called by its own timer each second
    bool IsBusy() const;                          // somebody is connected

    World TheWorld;
    bool EndsWhenIdle = true;
    bool IsTalkative = false; // logs each call, but not what it or its answer contained: that may be secret
    OrdovaServer::Faults Faults;
    std::function<void(const HttpQuery &)> OnQuery; // tests read along
    void CutHubLines();

private:
    struct Network;
    HttpReply Answer(const HttpQuery &query);
    std::unique_ptr<Network> mNetwork;
    int mIdleSeconds = 0;
};

} // namespace OrdovaServer
