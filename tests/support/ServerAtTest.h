#pragma once
#include "server/ServerThread.h"

// Begins in the morning, far from midnight and from each half hour, when energy and missions come, and from
// the ends of a season.
struct TestClock {
    OrdovaServer::DateTime Time = std::chrono::floor<std::chrono::days>(std::chrono::system_clock::now()) +
                                  std::chrono::hours(10) + std::chrono::minutes(5);
};

// The server at home inside the test's process: answers over the net as the real one does, keeps its world in
// memory, and has its clock and its faults in the test's hands. While it runs, touch it only in Do.
//
//     ServerAtTest server;
//     server.Order({Fault::Kind::NoAnswer, "api/shop/buyitem/"}); // it buys, but the game never hears of it
//     server.Pass(std::chrono::minutes(30));
class ServerAtTest : TestClock, public OrdovaServer::ServerThread {
public:
    using Fault = OrdovaServer::Fault;

    explicit ServerAtTest(const std::string &file = ":memory:")
        : ServerThread(file, [this](OrdovaServer::Server &server) {
              server.TheWorld.Clock = [this] { return Time; };
              server.TheWorld.Catalogue.FirstSeason.StartDate =
                  std::chrono::floor<std::chrono::days>(Time) - std::chrono::days(70); // of 60 each
          }) {}

    // Changes or reads records, as a handler does.
    void Visit(const std::function<void(OrdovaServer::Visit &)> &action) {
        Do([&](OrdovaServer::Server &server) { server.TheWorld.Do(action); });
    }
    void Order(Fault fault) {
        Do([&](OrdovaServer::Server &server) { server.Faults.Order(fault); });
    }
    void Hold(const std::string &path) { // the next answer comes when it is let go
        Order({Fault::Kind::LateAnswer, "api/" + path});
    }
    void LetGo() {
        Do([](OrdovaServer::Server &server) { server.Faults.LetGo(); });
    }
    void CutHubLines() {
        Do([](OrdovaServer::Server &server) { server.CutHubLines(); });
    }
    void Pass(std::chrono::milliseconds time) {
        Do([&](OrdovaServer::Server &) { Time += time; });
    }
};
