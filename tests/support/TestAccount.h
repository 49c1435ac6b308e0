#pragma once
#include "backend/Connectivity.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/Files.h"
#include "engine/storage/PreferenceStore.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include "startup/login/GuestConnection.h"
#include "support/Await.h"
#include "support/ServerAtTest.h"
#include "support/TestWorld.h"

// A new folder, gone with this.
struct TestFolder {
    const std::filesystem::path Path = [] {
        static int count = 0;
        const std::string name = "game-" + std::to_string(getpid()) + "-" + std::to_string(++count);
        std::filesystem::create_directories(std::filesystem::temp_directory_path() / name);
        return std::filesystem::temp_directory_path() / name;
    }();
    TestFolder() = default;
    TestFolder(const TestFolder &) = delete;
    ~TestFolder() { std::filesystem::remove_all(Path); }
};

// A game that is logged in as a guest at a server in the test's own process:
//
//     ServerAtTest Server;
//     TestWorld World;
//     TestAccount Account{World, Server};
//
// Adds what the world lacks for that: preferences, HttpClient, WebConnection. Games with the same folder are
// one player's: his next start, or his second window.
class TestAccount {
    std::optional<TestFolder> mOwnFolder;

public:
    const std::filesystem::path Folder;
    Engine::PreferenceStore Store;
    Ordova::WebApiConnection &Connection;

    TestAccount(TestWorld &world, const ServerAtTest &server, const TestFolder *folder = nullptr)
        : TestAccount(world, At(server), folder) {}
    TestAccount(TestWorld &world, const Ordova::WebConfig &config, const TestFolder *folder = nullptr)
        : Folder(folder ? folder->Path : mOwnFolder.emplace().Path), Store(Folder / "preferences.json"),
          Connection(Connect(world)), mWorld(world) {
        Connection.Config = config;
        Login().Offer(Ordova::LoginProvider::Guest, [](Ordova::WebApiConnection &connection) {
            return std::make_unique<Ordova::GuestConnection>(connection);
        });
        LogIn();
    }
    ~TestAccount() {
        mWorld.Clear(); // its parts use the store
        mWorld.Withdraw(Store);
    }

    void LogIn() {
        Engine::SetUserFolder(Folder); // where the guest's identity is
        Ordova::WebApiConnection::IsOfflineModeEnabled = false;
        Login().InitLoginProvider(Ordova::LoginProvider::Guest);
        Settle();
    }
    Ordova::LoginCoordinator &Login() { return mWorld.Get<Ordova::LoginCoordinator>(); }
    const OrdovaService::UserData &User() const { return *Connection.PlayerData->UserData; }

    // Until every answer that was under way is there. The game's clock hardly moves meanwhile.
    void Settle() {
        WaitFor([this] { return !mWorld.Get<Ordova::RequestPipeline>().IsWaiting(); });
    }
    void SettleHeld(ServerAtTest &server) { // and every answer that the server held
        WaitFor([&] {
            server.LetGo();
            return !mWorld.Get<Ordova::RequestPipeline>().IsWaiting();
        });
    }
    template <class Condition>
    void WaitFor(Condition done) {
        Await(done, [this] { mWorld.Frame(0.001); });
    }
    template <class Request, class Answer>
    OrdovaService::ResponseResult<Answer> Ask(const OrdovaService::Call<Request, Answer> &call,
                                              const std::type_identity_t<Request> &request) {
        OrdovaService::ResponseResult<Answer> result;
        Connection.Post(call, request, &Connection, [&](const auto &answer) { result = answer; });
        Settle();
        return result;
    }

private:
    static Ordova::WebConfig At(const ServerAtTest &server) {
        Ordova::WebConfig config;
        config.SetBackend(server.Url());
        return config;
    }
    Ordova::WebApiConnection &Connect(TestWorld &world) {
        if (!world.Try<Engine::PreferenceStore>()) world.Provide(Store);
        if (!world.Try<Engine::HttpClient>()) world.Root().Child("HttpClient").Add<Engine::HttpClient>();
        if (auto *known = world.FindComponent<Ordova::WebApiConnection>()) return *known;
        return world.Root().Child("WebConnection").Add<Ordova::WebApiConnection>();
    }
    TestWorld &mWorld;
};
