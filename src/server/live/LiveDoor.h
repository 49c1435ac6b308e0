#pragma once
#include "server/live/GameServer.h"

namespace boost::asio {
class io_context;
}

namespace OrdovaServer {

// The TCP port of the game server, on this machine only. Everything happens on the thread that runs the
// context.
class LiveDoor {
public:
    LiveDoor(boost::asio::io_context &context, LiveHouse &house, uint16_t port = 0); // 0: any free one
    ~LiveDoor();
    uint16_t Port() const;
    GameServer &Matches(); // that are played behind it
    bool IsBusy() const;   // somebody is connected

private:
    class Line;
    struct Network;
    std::unique_ptr<Network> mNetwork;
};

} // namespace OrdovaServer
