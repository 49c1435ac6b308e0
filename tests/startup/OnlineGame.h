#pragma once
#include "backend/WebApiConnection.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "lobby/LobbyManager.h"
#include "protocol/UserData.h"
#include "startup/MatchPerson.h"
#include "support/TestAccount.h"
#include <gmock/gmock.h>

// The whole game without a window, logged in at a server in the test's own process, and a person before it.
// It can be ended at any moment, and started again as the same player's.
struct OnlineGame : testing::Test {
    ServerAtTest Server;
    TestFolder Folder;
    std::vector<std::string> Complaints; // warnings and errors in the log
    Engine::LogSink Before = Engine::SetLogSink([this](Engine::LogKind kind, std::string_view message) {
        if (kind != Engine::LogKind::Normal) Complaints.emplace_back(message);
    });
    std::optional<Ordova::GameApplication> Game;
    std::optional<MatchPerson> Ann;

    ~OnlineGame() override {
        Quit();
        Engine::SetLogSink(Before);
        Ordova::WebApiConnection::IsOfflineModeEnabled = true;
    }

    void Start() { // to the home screen
        Engine::SetUserFolder(Folder.Path);
        auto options =
            Ordova::GameOptions::Read({"--size", "1280x720", "--screenshot", "never", "--login", "Ann",
                                       "--seed", std::to_string(GTEST_FLAG_GET(random_seed))});
        options.Backend = Server.Url();
        Game.emplace(options);
        Ann.emplace(*Game);
        Must(Ann->WaitFor([this] { return Ann->Scene() == "Lobby"; }), "the lobby");
    }
    void Quit() { // from one moment to the next
        Ann.reset();
        Game.reset();
    }

    // The server's clock goes with the game's.
    template <class Condition>
    bool WaitFor(Condition done, double seconds = 20) {
        for (double i = 0; i < seconds; ++i) {
            if (Ann->WaitFor(done, 1)) return true;
            Server.Pass(std::chrono::seconds(1));
        }
        return false;
    }

    // Nothing that follows makes sense without it: ends the test.
    static void Must(bool succeeded, const std::string &what) {
        if (!succeeded) throw std::runtime_error("never: " + what);
    }

    // What the game believes of the player, and what is so.
    const OrdovaService::UserData &Shown() { return *Connection().PlayerData->UserData; }
    OrdovaService::UserData True() {
        OrdovaService::UserData user;
        Server.Visit([&](OrdovaServer::Visit &visit) { user = visit.PlayerById(Shown().UserId).User; });
        return user;
    }
    Ordova::WebApiConnection &Connection() { return Ann->The<Ordova::WebApiConnection>(); }
    Ordova::LobbyManager &Lobby() { return Ann->The<Ordova::LobbyManager>(); }
};
