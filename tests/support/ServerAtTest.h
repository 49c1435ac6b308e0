#pragma once
#include "server/Server.h"
#include <thread>

// The server at home inside the test's process: answers over the net as the real one does, keeps its world in
// memory, and has its clock and its faults in the test's hands. While it runs, touch it only in Do.
//
//     ServerAtTest server;
//     server.Order({Fault::Kind::NoAnswer, "api/shop/buyitem/"}); // it buys, but the game never hears of it
//     server.Pass(std::chrono::minutes(30));
class ServerAtTest {
public:
    using Fault = OrdovaServer::Fault;

    explicit ServerAtTest(const std::string &file = ":memory:") : mServer(file) {
        mServer.TheWorld.Clock = [this] { return mTime; };
        mThread = std::thread([this] { mServer.Run(); });
    }
    ~ServerAtTest() {
        mServer.Stop();
        mThread.join();
    }
    int Port() const { return mServer.Port(); }
    std::string Url() const { return "http://127.0.0.1:" + std::to_string(Port()) + "/"; }

    void Do(const std::function<void(OrdovaServer::Server &)> &action) {
        mServer.Do([&] { action(mServer); });
    }
    // Changes or reads records, as a handler does.
    void Visit(const std::function<void(OrdovaServer::Visit &)> &action) {
        Do([&](OrdovaServer::Server &server) { server.TheWorld.Do(action); });
    }
    void Order(Fault fault) {
        Do([&](OrdovaServer::Server &server) { server.Faults.Order(fault); });
    }
    void LetGo() { // late answers
        Do([](OrdovaServer::Server &server) { server.Faults.LetGo(); });
    }
    void CutHubLines() {
        Do([](OrdovaServer::Server &server) { server.CutHubLines(); });
    }
    void Pass(std::chrono::milliseconds time) {
        Do([&](OrdovaServer::Server &) { mTime += time; });
    }

private:
    OrdovaServer::DateTime mTime = std::chrono::system_clock::now();
    OrdovaServer::Server mServer;
    std::thread mThread;
};
