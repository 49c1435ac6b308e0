#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/GameData.h"
#include "backend/contracts/LoginData.h"
#include "backend/contracts/UserData.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/Files.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/Localization.h"
#include "foundation/PlayerPrefConstants.h"
#include "lobby/MessageBoxPanel.h"
#include "startup/LoadingManager.h"
#include "startup/login/GuestConnection.h"
#include "startup/login/PlatformSignIn.h"
#include "support/ServerAtTest.h"
#include "support/TestInterface.h"
#include "views/Kinds.h"
#include <gmock/gmock.h>
using namespace Ordova;
using namespace OrdovaService;
using testing::ElementsAreArray;

namespace {
// A game on its loading screen, with a server of its own. Its lobby is an empty scene.
struct StartOfGame {
    ServerAtTest Server;
    const std::filesystem::path Folder =
        std::filesystem::temp_directory_path() / ("start" + std::to_string(getpid()));
    std::unique_ptr<Engine::PreferenceStore> Store;
    TestInterface Ui{Engine::ContentFolder() / "layouts"};
    WebApiConnection *Connection = nullptr;
    bool HasQuit = false;

    StartOfGame() {
        std::filesystem::remove_all(Folder);
        std::filesystem::create_directories(Folder);
        Engine::SetUserFolder(Folder);
        Store = std::make_unique<Engine::PreferenceStore>(Folder / "preferences.json");
        Ui.Provide(*Store);
        Views::AddKinds(Ui.Library);
        CrossPlatformInput::Connect(Ui);
        Ui.Root().Child("HttpClient").Add<Engine::HttpClient>();
        Ui.Root().Child("Localization").Add<Localization>();
        Connection = &Ui.Root().Child("WebConnection").Add<WebApiConnection>();
        Connection->Config.Host = Server.Url();
        WebApiConnection::IsOfflineModeEnabled = false;
        auto &login = Ui.Get<LoginCoordinator>();
        login.Offer(LoginProvider::Guest, [](auto &root) { return std::make_unique<GuestConnection>(root); });
        login.Offer(LoginProvider::Google, [](auto &root) { return std::make_unique<PlatformSignIn>(root); });
        RegisterLoadingScene(Ui.Scenes, [this] { HasQuit = true; });
        Ui.Scenes.Register("Lobby", [](Engine::SceneObject &) {});
        Ui.Scenes.Load(LoadingSceneName);
    }
    ~StartOfGame() {
        Ui.Clear();
        Store.reset();
        std::filesystem::remove_all(Folder);
        WebApiConnection::IsOfflineModeEnabled = true;
    }

    MessageBoxPanel &Box() { return *Ui.FindComponent<LoadingManager>()->Find<MessageBoxPanel>(); }
    bool IsAsked() {
        auto *loading = Ui.FindComponent<LoadingManager>();
        return loading && loading->CurrentPanel() == &Box() && !loading->IsShowHideAnimationActive();
    }
    bool IsInLobby() { return Ui.Scenes.ActiveScene() == "Lobby"; }
    template <class Condition>
    void WaitFor(Condition done) {
        for (int i = 0; i < 2000 && !done(); ++i) {
            Ui.Frame(1 / 60.);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(done());
    }
    std::vector<Engine::Ref<VantikButton>> Buttons() {
        std::vector<Engine::Ref<VantikButton>> buttons;
        for (const auto &button : {Box().View.First, Box().View.Second, Box().View.Third})
            if (button->Object().ActiveSelf()) buttons.push_back(button);
        return buttons;
    }
};

std::string Refusal(ResponseCode code) {
    ResponseResult<LoginResponse> result;
    result.Status = code;
    return Engine::WriteJson(result);
}
} // namespace

TEST(LoadingTest, AFirstStartEndsInTheLobbyWithoutAQuestion) {
    StartOfGame game;
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_FALSE(game.Connection->PlayerData->UserData->UserId.empty());
    EXPECT_EQ(game.Store->Int(PlayerPrefConstants::VersionedLoginKey(), -1), int(LoginProvider::Guest));
}

TEST(LoadingTest, EachWayOutOfAFailureDoesWhatItSays) {
    enum Way { Again, Offline, Quit };
    const std::string login = std::string("api/") + Calls::Login.Path;
    const struct {
        const char *Title;
        ServerAtTest::Fault Fault;
        std::vector<Way> Ways;
    } cases[] = {
        {"ID_LoginFailed", {.Path = login}, {Offline, Again}},
        {"ID_LoginFailed", {.Path = std::string("api/") + Calls::GetGameData.Path}, {Offline, Again}},
        {"ID_LoginFailed",
         {.Path = login, .Status = 200, .Body = Refusal(ResponseCode::UserIsBanned)},
         {Quit, Offline}},
        {"ID_BackendMaintenanceHeader",
         {.Path = login, .Status = 200, .Body = Refusal(ResponseCode::BackendMaintenance)},
         {Offline, Again}},
        {"ID_WrongClientVersion",
         {.Path = login, .Status = 200, .Body = Refusal(ResponseCode::ClientOutDated)},
         {Offline, Quit}}};
    for (const auto &one : cases)
        for (size_t i = 0; i < one.Ways.size(); ++i) {
            SCOPED_TRACE(one.Title + std::to_string(i));
            StartOfGame game;
            game.Server.Order(one.Fault);
            game.WaitFor([&] { return game.IsAsked(); });
            EXPECT_EQ(game.Box().View.Title->Shown(), Localization::Localize(one.Title));
            ASSERT_EQ(game.Buttons().size(), one.Ways.size());
            game.Buttons()[i]->Click();
            if (one.Ways[i] == Quit) {
                EXPECT_TRUE(game.HasQuit);
                continue;
            }
            game.WaitFor([&] { return game.IsInLobby(); });
            EXPECT_EQ(WebApiConnection::IsOfflineModeEnabled, one.Ways[i] == Offline);
        }
}

TEST(LoadingTest, TheQuestionWhetherToQuitLeavesEverythingAsItWas) {
    StartOfGame game;
    game.Server.Order({.Path = std::string("api/") + Calls::Login.Path});
    game.Ui.RunFrames(1);
    game.Ui.Press(Engine::Key::Escape); // while he is being logged in: nobody interrupts the question
    for (int i = 0; i < 100; ++i) {
        game.Ui.Frame(1); // far more than a login may take
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(game.IsAsked());
    EXPECT_EQ(game.Box().View.Title->Shown(), Localization::Localize("ID_Exit"));
    game.Buttons().back()->Click(); // stays: now he hears of the failure
    game.WaitFor([&] { return game.IsAsked(); });
    EXPECT_EQ(game.Box().View.Title->Shown(), Localization::Localize("ID_LoginFailed"));
    game.Ui.Press(Engine::Key::Escape);
    game.Ui.Press(Engine::Key::Escape);
    EXPECT_EQ(game.Box().View.Title->Shown(), Localization::Localize("ID_LoginFailed"));
    game.Buttons().back()->Click();
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_FALSE(game.HasQuit);
}
