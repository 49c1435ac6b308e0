#pragma once
#include "server/Server.h"
#include <thread>

namespace OrdovaServer {

// A whole server within this process, on a thread of its own: for pictures, trials and tests. Its world is in
// memory, unless a file is named.
class ServerThread {
public:
    // The preparation runs before it serves anybody.
    explicit ServerThread(const std::string &file = ":memory:",
                          const std::function<void(Server &)> &prepare = {})
        : mServer(file) {
        mServer.EndsWhenIdle = false;
        if (prepare) prepare(mServer);
        mThread = std::thread([this] { mServer.Run(); });
    }
    ~ServerThread() {
        mServer.Stop();
        mThread.join();
    }
    int Port() const { return mServer.Port(); }
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(Port()) + "/"; }

    // On its own thread: while it runs, nothing else may touch it.
    void Do(const std::function<void(Server &)> &action) {
        mServer.Do([&] { action(mServer); });
    }

private:
    Server mServer;
    std::thread mThread;
};

} // namespace OrdovaServer
