#pragma once
#include "engine/net/PeerMessage.h"
#include <memory>

namespace Engine {

// A line to a server over which both sides send messages at any time. They arrive whole, in order, or not at
// all: then the line has ended. Another one has to be opened for another try.
class PeerLine {
public:
    enum class End {
        Unreachable, // it never opened
        Lost,
        ByServer // which said goodbye
    };
    struct News {
        enum { IsOpen, IsMessage, IsEnd } Kind;
        PeerMessage Message{};
        End Why = End::Lost;
        std::string Reason{}; // for the log
    };

    virtual ~PeerLine() = default;                     // says goodbye
    virtual void Abandon() = 0;                        // ends it without one, as if it were lost
    virtual void Send(const PeerMessage &message) = 0; // while it opens: as soon as it is open
    virtual std::vector<News> Take() = 0; // what happened since the last call; nothing after the end

    // Over TCP, encrypted with a checked certificate unless the server is this machine. Tells the server now
    // and then that it lives, however busy the game is.
    static std::unique_ptr<PeerLine> Open(const std::string &host, int port, const std::string &application);
};

} // namespace Engine
