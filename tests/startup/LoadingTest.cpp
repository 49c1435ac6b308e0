#include "backend/Connectivity.h"
#include "foundation/PlayerPrefConstants.h"
#include "startup/AllPanels.h"
#include "lobby/LobbyScene.h"
#include "support/StartOfGame.h"
#include <gmock/gmock.h>
using namespace Ordova;
using namespace OrdovaService;

namespace {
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
    EXPECT_FALSE(game.Store->Has(PlayerPrefConstants::VersionedLoginKey())); // he may get an account yet
}

TEST(LoadingTest, AGuestStandsInForAnAccountThatCannotBeHad) {
    struct Silent : PlatformSignIn { // the platform's question stays open
        using PlatformSignIn::PlatformSignIn;
        void SignIn() override {}
    };
    for (const bool answers : {true, false}) {
        StartOfGame game;
        auto &login = game.Ui.Get<LoginCoordinator>();
        if (!answers)
            login.Offer(LoginProvider::Google, [](auto &root) { return std::make_unique<Silent>(root); });
        login.SaveLoginProviderToPrefs(LoginProvider::Google);
        game.Ui.RunFrames(1);
        if (!answers) game.Ui.Frame(LoginCoordinator::LOGIN_TIME_OUT + 1);
        game.WaitFor([&] { return game.IsInLobby(); });
        EXPECT_EQ(login.CurrentLoginProvider, LoginProvider::Guest);
        EXPECT_EQ(game.Store->Int(PlayerPrefConstants::VersionedLoginKey()), int(LoginProvider::Google));
    }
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
        {"ID_LoginFailed",
         {.Path = login, .Status = 200, .Body = Refusal(ResponseCode::UserNotFound)},
         {Offline, Again}},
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

TEST(LoadingTest, WhatFollowsALateLoginMayFailToo) {
    StartOfGame game;
    game.Server.Order({ServerAtTest::Fault::Kind::LateAnswer, std::string("api/") + Calls::Login.Path});
    game.Server.Order({.Path = std::string("api/") + Calls::GetGameData.Path});
    game.Ui.RunFrames(3);
    game.Ui.Frame(LoginCoordinator::LOGIN_TIME_OUT + 1);
    game.WaitFor([&] { return game.IsAsked(); });
    game.WaitFor([&] {
        game.Server.LetGo();
        return !game.IsAsked(); // he is logged in after all
    });
    game.WaitFor([&] { return game.IsAsked(); });
    game.Buttons()[1]->Click();
    game.WaitFor([&] { return game.IsInLobby(); });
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

TEST(LoadingTest, WhoseSessionEndsInTheLobbyPlaysOnOverTheLoadingScreen) {
    StartOfGame game;
    PanelRegistry panels;
    game.Ui.Provide(panels);
    AddAllPanels(panels);
    RegisterLobbyScene(game.Ui.Scenes, {});
    const auto box = [&game] { return game.Open<LobbyManager>(); };
    game.WaitFor([&] { return game.IsInLobby(); });

    game.Ui.Get<AccountEvents>().AnotherLoginControl = true;
    game.WaitFor([&] { return box() != nullptr; });
    EXPECT_EQ(box()->View.Description->Shown(), Localization::Localize("ID_LoggedInOnAnotherDevice"));
    box()->View.Second->Click(); // here, then
    game.WaitFor([&] { return !game.IsInLobby(); });
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_TRUE(game.Connection->PlayerData->LoginData);

    game.Ui.Get<Connectivity>().IsOffline = true;
    game.WaitFor([&] { return box() != nullptr; });
    EXPECT_EQ(box()->View.Title->Shown(), Localization::Localize("ID_NoConnectionTitle"));
    box()->View.First->Click(); // offline
    game.WaitFor([&] { return !game.IsInLobby(); });
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_TRUE(WebApiConnection::IsOfflineModeEnabled);
    game.Ui.Clear();
    game.Ui.Withdraw(panels);
}
