#include "backend/Connectivity.h"
#include "backend/HubMessages.h"
#include "foundation/PlayerPrefConstants.h"
#include "home/LobbyScene.h"
#include "outside_services/OrdovaAnalytics.h"
#include "outside_services/PlatformAccount.h"
#include "protocol/AccountData.h"
#include "protocol/RewardData.h"
#include "startup/AllPanels.h"
#include "startup/LoadingView.h"
#include "startup/login/FacebookConnection.h"
#include "startup/login/SimulatedConnection.h"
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
ResponseResult<LoginResponse> Welcome() {
    ResponseResult<LoginResponse> answer;
    answer.Status = ResponseCode::Success;
    answer.Data.LoginData = std::make_shared<LoginData>();
    answer.Data.LoginData->Token = "a token";
    answer.Data.UserData = std::make_shared<UserData>();
    return answer;
}
} // namespace

TEST(LoadingTest, AFirstStartEndsInTheLobbyWithoutAQuestion) {
    StartOfGame game;
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_FALSE(game.Connection->PlayerData->UserData->UserId.empty());
    EXPECT_FALSE(game.Store->Has(PlayerPrefConstants::VersionedLoginKey())); // he may get an account yet
}

// A full disk may have left it so. Nobody else takes his place without a word.
TEST(LoadingTest, AGuestWhoCannotBeKnownIsToldBeforeHeBeginsAnew) {
    StartOfGame game;
    Engine::WriteFile(game.Folder / "guest", "");
    game.WaitFor([&] { return game.IsAsked(); });
    EXPECT_NE(game.Box().View.Description->Shown().find(game.Folder / "guest"), std::string::npos);
    EXPECT_EQ(Engine::ReadFile(game.Folder / "guest"), "");
    game.Buttons().back()->Click();
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_EQ(Engine::ReadFile(game.Folder / "guest")->size(), 64u);
}

TEST(LoadingTest, AGuestStandsInForAnAccountThatCannotBeHad) {
    struct SilentOnce : GoogleConnection { // the platform's question stays open
        using GoogleConnection::GoogleConnection;
        void SignIn() override {
            if (std::exchange(WasSilent, true)) GoogleConnection::SignIn();
        }
        bool WasSilent = false;
    };
    for (const bool answers : {true, false}) {
        StartOfGame game;
        auto &login = game.Ui.Get<LoginCoordinator>();
        if (!answers)
            login.Offer(LoginProvider::Google, [](auto &root) { return std::make_unique<SilentOnce>(root); });
        login.SaveLoginProviderToPrefs(LoginProvider::Google);
        game.Ui.RunFrames(1);
        if (!answers) {
            game.Ui.Frame(LoginCoordinator::LOGIN_TIME_OUT + 1);
            game.WaitFor([&] { return game.IsAsked(); });
            EXPECT_EQ(login.CurrentLoginProvider, LoginProvider::Google) << "he may still be signing in";
            game.Buttons().back()->Click(); // tries again
        }
        game.WaitFor([&] { return game.IsInLobby(); });
        EXPECT_EQ(login.CurrentLoginProvider, LoginProvider::Guest);
        EXPECT_EQ(game.Store->Int(PlayerPrefConstants::VersionedLoginKey()), int(LoginProvider::Google));
    }
}

TEST(LoadingTest, WhoLoggedOutChoosesHowHeComesBack) {
    StartOfGame game;
    auto &network = *game.Connection->Object().Find<NoSocialNetwork>();
    network.IsThere = network.Refuses = true;
    auto &login = game.Ui.Get<LoginCoordinator>();
    login.Offer(LoginProvider::Facebook,
                [](auto &root) { return std::make_unique<FacebookConnection>(root); });
    login.HasLoggedOut = true;
    game.Ui.Frame(1);
    game.Ui.Frame(LoginCoordinator::LOGIN_TIME_OUT + 1); // he has time
    const auto &view = game.Ui.FindComponent<LoadingView>()->View;
    EXPECT_TRUE(view.Facebook->Object().Active() && view.Guest->Object().Active());
    EXPECT_FALSE(view.Google->Object().Active()) << "there is none here";
    EXPECT_FALSE(game.IsAsked() || game.Connection->PlayerData->LoginData);
    view.Facebook->Click();
    EXPECT_FALSE(view.Login->Object().Active());
    game.WaitFor([&] { return view.Login->Object().Active(); }); // he thought better of it
    EXPECT_FALSE(game.IsAsked());
    view.Guest->Click();
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_EQ(game.Store->Int(PlayerPrefConstants::VersionedLoginKey()), int(LoginProvider::Guest));
}

TEST(LoadingTest, StatisticsLearnHowPlayersChooseToLogIn) {
    StartOfGame game;
    std::string row;
    game.Server.Do([&](OrdovaServer::Server &server) {
        server.OnQuery = [&](const OrdovaServer::HttpQuery &query) {
            if (query.Path == std::string("api/") + Calls::LogAnalytics.Path) row = query.Body;
        };
    });
    int failures = 0;
    game.Ui.Get<RequestPipeline>().OnException.Add([&](const std::string &) { ++failures; });
    game.Ui.Get<LoginCoordinator>().HasLoggedOut = true;
    game.Ui.Frame(1);
    game.Ui.FindComponent<LoadingView>()->View.Guest->Click();
    game.WaitFor([&] { return game.IsInLobby() && !game.Ui.Get<RequestPipeline>().IsWaiting(); });
    game.Server.Do([](OrdovaServer::Server &server) { server.OnQuery = {}; });
    const auto told = Engine::ReadJson<CustomAnalyticsDataRequest>(row);
    ASSERT_TRUE(told);
    EXPECT_EQ(told->Platform + "/" + told->Category + "/" + told->Value, "Guest/Login/Clicked");
    EXPECT_EQ(failures, 0);
    EXPECT_THAT(game.Ui.FindComponent<NoAnalytics>()->Asked,
                testing::IsSupersetOf({"Login/Guest/Clicked", "track/SIGN_UP_AS_GUEST", "SIGN_UP_AS_GUEST"}));
}

// Where a platform has accounts, its player is asked twice, and a known one once.
TEST(LoadingTest, SigningInAtThePlatformIsTriedForAWhile) {
    const struct {
        bool IsKnown, Refuses;
        int Asked;
        double Ends; // seconds after it began
    } cases[] = {{false, true, 2, 3.5}, {true, true, 1, 3}, {false, false, 1, 0.5}};
    for (const auto &[isKnown, refuses, asked, ends] : cases) {
        StartOfGame game;
        auto &account = *game.Connection->Object().Find<NoPlatformAccount>();
        auto &login = game.Ui.Get<LoginCoordinator>();
        account.IsThere = true;
        account.Refuses = refuses;
        if (isKnown) login.SaveLoginProviderToPrefs(LoginProvider::Google);
        double begin = -1, end = -1;
        login.LoginRequestSent.Add([&] {
            if (end < 0) end = game.Ui.RealTime();
        });
        game.WaitFor([&] {
            if (begin < 0 && login.CurrentLoginProvider == LoginProvider::Google) begin = game.Ui.RealTime();
            return game.IsInLobby();
        });
        EXPECT_EQ(std::ranges::count(account.Asked, "authenticate"), asked);
        EXPECT_NEAR(end - begin, ends, 0.1);
        EXPECT_EQ(login.CurrentLoginProvider, LoginProvider::Guest); // this backend knows no such accounts
    }
}

// He isn't a guest because one answer got lost. The platform's code is good for one login only.
TEST(LoadingTest, WhoHasAnAccountKeepsItWhenHisGameDataIsLost) {
    StartOfGame game;
    auto &account = *game.Connection->Object().Find<NoPlatformAccount>();
    account.IsThere = true;
    const std::string data = std::string("api/") + Calls::GetGameData.Path;
    game.Server.Order({.Path = std::string("api/") + Calls::Login.Path,
                       .Status = 200,
                       .Body = Engine::WriteJson(Welcome()),
                       .Lasts = true});
    game.Server.Order({.Path = data});
    game.Server.Order({.Path = data, .Status = 200, .Body = R"({"Data":{},"Status":1})"});
    game.WaitFor([&] { return game.IsAsked(); });
    account.Asked.clear();
    game.Buttons().back()->Click(); // tries again
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_EQ(game.Ui.Get<LoginCoordinator>().CurrentLoginProvider, LoginProvider::Google);
    ASSERT_GE(account.Asked.size(), 2u);
    EXPECT_EQ(account.Asked[0] + ", " + account.Asked[1], "sign out, authenticate");
}

// Two logins would push each other out.
TEST(LoadingTest, WhoTriesAgainBeforeThePlatformAnswersIsLoggedInOnce) {
    StartOfGame game;
    auto &account = *game.Connection->Object().Find<NoPlatformAccount>();
    account.IsThere = true;
    auto &login = game.Ui.Get<LoginCoordinator>();
    game.Server.Hold(Calls::Login.Path);
    int logins = 0;
    login.LoginRequestSent.Add([&] { ++logins; });
    game.WaitFor([&] { return !account.Asked.empty(); });
    login.InitLoginProvider(LoginProvider::Google);
    game.Ui.Run(1);
    EXPECT_EQ(logins, 1);
    game.Server.LetGo();
}

TEST(LoadingTest, WhoPlaysOfflineMeanwhileIsntLoggedInAfterAll) {
    struct Slow : GoogleConnection { // he looks for his password
        using GoogleConnection::GoogleConnection;
        void SignIn() override {}
    };
    StartOfGame game;
    game.Connection->Object().Find<NoPlatformAccount>()->IsThere = true;
    auto &login = game.Ui.Get<LoginCoordinator>();
    login.Offer(LoginProvider::Google, [](auto &root) { return std::make_unique<Slow>(root); });
    game.Ui.RunFrames(1);
    game.Ui.Frame(LoginCoordinator::LOGIN_TIME_OUT + 1);
    game.WaitFor([&] { return game.IsAsked(); });
    game.Buttons().front()->Click();
    game.WaitFor([&] { return game.IsInLobby(); });
    ASSERT_TRUE(WebApiConnection::IsOfflineModeEnabled);
    int logins = 0;
    login.LoginRequestSent.Add([&] { ++logins; });
    dynamic_cast<Slow &>(*login.ActiveConnection).GoogleConnection::SignIn();
    game.Ui.Run(GoogleConnection::NextLook);
    EXPECT_EQ(login.CurrentLoginProvider, LoginProvider::Google);
    EXPECT_EQ(logins, 0);
}

TEST(LoadingTest, WhatAPlayerHasReachedIsKnownToHisPlatformFromTheLoginOn) {
    StartOfGame game;
    auto &account = *game.Connection->Object().Find<NoPlatformAccount>();
    account.IsThere = true;
    const ResponseResult<LoginResponse> answer = Welcome();
    UserData &user = *answer.Data.UserData;
    user.Chips = 12'000;
    user.MatchesWon = 12;
    user.Elo = 1234.7;
    while (user.GetLevel() < 25) user.XP += 100;
    user.DivisionData.emplace().DivisionName = "Rookie"; // nothing that one reaches
    for (const auto &[path, body] : {std::pair(Calls::Login.Path, Engine::WriteJson(answer)),
                                     {Calls::GetGameData.Path, R"({"Data":{},"Status":1})"}})
        game.Server.Order({.Path = std::string("api/") + path, .Status = 200, .Body = body});
    game.WaitFor([&] { return game.IsInLobby(); });
    using testing::ElementsAre;
    account.Asked.erase(account.Asked.begin(), std::ranges::find(account.Asked, "Level2"));
    EXPECT_THAT(account.Asked, ElementsAre("Level2", "Level5", "Level10", "Level20", "MatchesWon5",
                                           "MatchesWon10", "Chips5000", "Chips10000", "Elo=1234"));
    account.Asked.clear();
    game.Connection->UpdateUserCurrency(11'000, 30);
    EXPECT_THAT(account.Asked, testing::IsSupersetOf({"ChipsSpent+1000", "GoldEarned+30"}));
    account.Asked.clear();
    UserData afterMatch = *game.Connection->PlayerData->UserData; // its prize comes with the record
    afterMatch.Chips += 200;
    game.Connection->SetUserData(afterMatch);
    EXPECT_THAT(account.Asked, testing::Contains("ChipsEarned+200"));
    account.Asked.clear();
    for (const char *trophy : {"RankedChampion", "VantikComplete"})
        game.Ui.Get<HubMessages>().MessageEngine("WebConnection", "OnTrophyGained",
                                                 Engine::WriteJson(TrophyItemData{.Name = trophy}));
    EXPECT_THAT(account.Asked, ElementsAre("TrophyVantikComplete"));
}

// As when its configuration names none.
TEST(LoadingTest, WithoutABackendEverybodyMayPlayOffline) {
    StartOfGame game;
    game.Connection->Config.Host.clear();
    game.WaitFor([&] { return game.IsAsked(); });
    game.Buttons().front()->Click();
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_TRUE(WebApiConnection::IsOfflineModeEnabled);
}

TEST(LoadingTest, AnAccountWithProgressOfItsOwnIsAskedAbout) {
    for (const bool links : {true, false}) {
        StartOfGame game;
        auto &network = *game.Connection->Object().Find<NoSocialNetwork>();
        network.IsThere = true;
        auto &login = game.Ui.Get<LoginCoordinator>();
        login.Offer(LoginProvider::Facebook,
                    [](auto &root) { return std::make_unique<FacebookConnection>(root); });
        login.Offer(LoginProvider::Simulated,
                    [](auto &root) { return std::make_unique<SimulatedConnection>(root, "ann"); });
        login.SaveLoginProviderToPrefs(links ? LoginProvider::Facebook : LoginProvider::Simulated);
        ResponseResult<LoginResponse> offer;
        offer.Status = ResponseCode::SuccessWithMergeRequest;
        offer.Data.MergeRewardData = std::make_shared<ItemDetailData>();
        offer.Data.MergeRewardData->ChipAmount = 500;
        game.Server.Order({.Path = std::string("api/") + Calls::Login.Path,
                           .Status = 200,
                           .Body = Engine::WriteJson(offer)});
        std::string answer;
        game.Server.Do([&](OrdovaServer::Server &server) {
            server.OnQuery = [&](const OrdovaServer::HttpQuery &query) {
                if (query.Path == std::string("api/") + Calls::MergeAccount.Path) answer = query.Body;
            };
        });
        game.WaitFor([&] { return game.IsAsked(); });
        EXPECT_EQ(game.Box().View.Title->Shown(), Localization::Localize("ID_LinkAccountTitle"));
        EXPECT_EQ(game.Box().View.LineText->Shown(), "+500");
        game.Buttons()[links]->Click();
        game.WaitFor([&] {
            std::string sent;
            game.Server.Do([&](OrdovaServer::Server &) { sent = answer; });
            return !sent.empty();
        });
        const auto merge = Engine::ReadJson<MergeAccountRequest>(answer);
        ASSERT_TRUE(merge);
        EXPECT_EQ(merge->MergeApproved, links);
        EXPECT_EQ(merge->DeviceId, GuestIdentity());
        game.Server.Do([](OrdovaServer::Server &server) { server.OnQuery = {}; });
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
        {"ID_LoginFailed",
         {.Path = login, .Status = 200, .Body = Refusal(ResponseCode::SuccessWithMergeRequest)},
         {Offline, Again}}, // a guest has no other account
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

TEST(LoadingTest, ABreakWithoutAKnownEndNamesNone) {
    StartOfGame game;
    game.Server.Order({.Path = std::string("api/") + Calls::Login.Path,
                       .Status = 200,
                       .Body = Refusal(ResponseCode::BackendMaintenance)});
    game.WaitFor([&] { return game.IsAsked(); });
    EXPECT_EQ(game.Box().View.Description->Shown(), Localization::Localize("ID_BackendMaintenanceNow"));
}

TEST(LoadingTest, WhatFollowsALateLoginMayFailToo) {
    StartOfGame game;
    game.Server.Hold(Calls::Login.Path);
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
    box()->View.First->Click(); // here, then
    game.WaitFor([&] { return !game.IsInLobby(); });
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_TRUE(game.Connection->PlayerData->LoginData);

    for (const bool isOffline : {true, false, true}) { // the box goes when the line is back
        game.Ui.Get<Connectivity>().IsOffline = isOffline;
        game.WaitFor([&] { return (box() != nullptr) == isOffline; });
    }
    EXPECT_EQ(box()->View.Title->Shown(), Localization::Localize("ID_NoConnectionTitle"));
    box()->View.Second->Click(); // offline
    game.WaitFor([&] { return !game.IsInLobby(); });
    game.WaitFor([&] { return game.IsInLobby(); });
    EXPECT_TRUE(WebApiConnection::IsOfflineModeEnabled);
    game.Ui.Clear();
    game.Ui.Withdraw(panels);
}
