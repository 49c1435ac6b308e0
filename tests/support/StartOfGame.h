/*
 * Brings a game up to its loading screen, with a server, a preference store and a user folder that
 * belong to this object. The constructor sets up services, server address and login providers
 * before it loads the loading scene, which relies on them. A test then drives frames through
 * WaitFor and asks where the game stands: at a message box or in the lobby.
 */
#pragma once
#include "backend/AccountEvents.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/Files.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/Localization.h"
#include "lobby/LobbyManager.h"
#include "lobby/MessageBoxPanel.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include "startup/LoadingManager.h"
#include "startup/OutsideServices.h"
#include "startup/login/GoogleConnection.h"
#include "startup/login/GuestConnection.h"
#include "support/Await.h"
#include "support/ServerAtTest.h"
#include "support/TestInterface.h"
#include "views/Kinds.h"

// A game on its loading screen, with a server of its own. Its lobby is an empty scene.
struct StartOfGame {
    ServerAtTest Server;
    // The process id keeps test programs that run side by side apart, but two of these objects in
    // one process would share the folder.
    const std::filesystem::path Folder =
        std::filesystem::temp_directory_path() / ("start" + std::to_string(getpid()));
    // A pointer, because the store may be opened only after the constructor has emptied and remade
    // the folder.
    std::unique_ptr<Engine::PreferenceStore> Store;
    TestInterface Ui{Engine::ContentFolder() / "layouts"};
    Ordova::WebApiConnection *Connection = nullptr;
    bool HasQuit = false;

    StartOfGame() {
        std::filesystem::remove_all(Folder);
        std::filesystem::create_directories(Folder);
        Engine::SetUserFolder(Folder);
        Store = std::make_unique<Engine::PreferenceStore>(Folder / "preferences.json");
        Ui.Provide(*Store);
        Views::AddKinds(Ui.Library);
        Ordova::CrossPlatformInput::Connect(Ui);
        Ui.Root().Child("HttpClient").Add<Engine::HttpClient>();
        Ui.Root().Child("Localization").Add<Ordova::Localization>();
        Connection = &Ui.Root().Child("WebConnection").Add<Ordova::WebApiConnection>();
        Ordova::AddOutsideServices(*Connection);
        Connection->Config.Host = Server.Url();
        Connection->Config.Products = -1; // every game
        // This flag is static and outlives the object, so the destructor sets it back to true.
        Ordova::WebApiConnection::IsOfflineModeEnabled = false;
        auto &login = Ui.Get<Ordova::LoginCoordinator>();
        login.Offer(Ordova::LoginProvider::Guest,
                    [](auto &root) { return std::make_unique<Ordova::GuestConnection>(root); });
        login.Offer(Ordova::LoginProvider::Google,
                    [](auto &root) { return std::make_unique<Ordova::GoogleConnection>(root); });
        Ordova::RegisterLoadingScene(Ui.Scenes, [this] { HasQuit = true; });
        Ui.Scenes.Register("Lobby", [](Engine::SceneObject &) {});
        Ui.Scenes.Load(Ordova::LoadingSceneName);
    }
    ~StartOfGame() {
        // The world goes first, while the store that was provided to it still exists; the folder
        // goes after the store.
        Ui.Clear();
        Store.reset();
        std::filesystem::remove_all(Folder);
        Ordova::WebApiConnection::IsOfflineModeEnabled = true;
    }

    // Needs the loading manager to be there, since nothing is checked for null.
    Ordova::MessageBoxPanel &Box() {
        return *Ui.FindComponent<Ordova::LoadingManager>()->Find<Ordova::MessageBoxPanel>();
    }
    template <class Place>
    Ordova::MessageBoxPanel *Open() { // the message box there, once it has come in
        auto *place = Ui.FindComponent<Place>();
        // Null also while the panel is still moving in or out, so a test does not press buttons
        // too early.
        if (!place || place->IsShowHideAnimationActive()) return nullptr;
        return dynamic_cast<Ordova::MessageBoxPanel *>(place->CurrentPanel());
    }
    bool IsAsked() { return Open<Ordova::LoadingManager>() != nullptr; }
    bool IsInLobby() { return Ui.Scenes.ActiveScene() == "Lobby"; }
    template <class Condition>
    void WaitFor(Condition done) {
        Await(done, [this] {
            Ui.Frame(1 / 60.);
            // Game time moves about 17 ms per frame; the sleep lets at least 1 ms of real time
            // pass for the server's answers.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        });
    }
    std::vector<Engine::Ref<Ordova::VantikButton>> Buttons() {
        std::vector<Engine::Ref<Ordova::VantikButton>> buttons;
        for (const auto &button : {Box().View.First, Box().View.Second, Box().View.Third})
            if (button->Object().ActiveSelf()) buttons.push_back(button);
        return buttons;
    }
};
