/*
 * Checks what passes between the game and the services around it: push ids, notifications,
 * invitations, statistics, links, texts, permissions and web pages. The tests with a fixture each
 * run their own game against a server in the process, send something in at one end and look at
 * what arrives at the other, mostly through Server.Visit. Requests are answered some frames later,
 * so Settle has to come before a look at the server. What would leave the game, such as a page to
 * open or a question to the device, is caught and kept in lists that the tests compare.
 */
#include "backend/Connectivity.h"
#include "backend/KeepAlive.h"
#include "backend/VantikUrlManager.h"
#include "foundation/PlayerPrefConstants.h"
#include "outside_services/DevicePermissions.h"
#include "outside_services/FunnelManager.h"
#include "outside_services/LinkService.h"
#include "outside_services/NotificationManager.h"
#include "outside_services/OneSignalConnection.h"
#include "outside_services/OrdovaAnalytics.h"
#include "outside_services/PermissionManager.h"
#include "outside_services/PushService.h"
#include "outside_services/TextDownload.h"
#include "protocol/GameData.h"
#include "server/Friends.h"
#include "startup/login/DeepLinkData.h"
#include "support/StartOfGame.h"
#include <gmock/gmock.h>
using namespace Ordova;
using OrdovaServer::Account;
using testing::ElementsAre;

namespace {
struct OutsideServices : testing::Test {
    StartOfGame Game;
    template <class Service>
    Service &Get() {
        return Game.Ui.Get<Service>();
    }
    // Also logs in anew after a LogOut, which several tests use to play a second visit of the same
    // player.
    void EnterLobby() {
        Game.WaitFor([this] { return Game.IsInLobby(); });
    }
    // Runs the game until no request is waiting. Without it a look at the server could come before
    // the request that it is about.
    void Settle() {
        Game.WaitFor([this] { return !Get<RequestPipeline>().IsWaiting(); });
    }
    // Reads through PlayerData, so the tests call it only after EnterLobby.
    const OrdovaService::UserData &User() { return *Game.Connection->PlayerData->UserData; }
};
} // namespace

TEST_F(OutsideServices, APushIdIsSentWhenItComesAndNeverForgotten) {
    EnterLobby();
    // A copy, because it is still needed while nobody is logged in.
    const std::string player = User().UserId;
    const auto known = [&] { // to the backend
        std::string id;
        Settle();
        Game.Server.Visit([&](auto &visit) { id = visit.PlayerById(player).PushNotifId; });
        return id;
    };
    Get<PushService>().IdsAvailable("device 1", "token");
    EXPECT_EQ(known(), "device 1");
    Get<PushService>().IdsAvailable("", "");
    EXPECT_EQ(known(), "device 1");
    EXPECT_EQ(Get<OneSignalConnection>().PushNotifId, "device 1");
    Game.Connection->LogOut(false);
    Game.WaitFor([this] { return !Game.IsInLobby(); });
    // The server is given another id while he is away. The next login has to send this device's id
    // again, though it hasn't changed here, or the pushes would go on to the other device.
    Game.Server.Visit([&](auto &visit) { visit.PlayerById(player).PushNotifId = "another device"; });
    EnterLobby();
    EXPECT_EQ(known(), "device 1");
}

TEST_F(OutsideServices, ANotificationLeadsToADuelOrAReward) {
    const auto &push = Get<OneSignalConnection>();
    const auto open = Get<PushService>().NotificationOpened;
    open({{"pushNotifRewardId", "7"}});
    // A duel comes before a reward in the same notification: DuelId becomes "3", but the "8" is
    // dropped and the "7" from the notification before stays.
    open({{"duelId", "3"}, {"opponentElo", "950"}, {"pushNotifRewardId", "8"}});
    // A notification without data leaves all three values as they were.
    open({});
    EXPECT_THAT((std::vector{push.DuelId, push.OpponentElo, push.PushNotifRewardId}),
                ElementsAre("3", "950", "7"));
}

TEST_F(OutsideServices, WhoeverBroughtANewPlayerIsRewardedOnceAndAskedToBeHisFriend) {
    // Both inviters are put on the server directly, signed up an hour before the player, so that
    // they are the older accounts.
    for (const char *inviter : {"somebody", "another"})
        Game.Server.Visit([&](OrdovaServer::Visit &visit) {
            Account &account = visit.Of<Account>(inviter);
            account.User.UserId = inviter;
            account.User.SignupDate = visit.Now() - std::chrono::hours(1);
        });
    const auto chips = [&] {
        int64_t count = 0;
        Settle();
        Game.Server.Visit([&](auto &visit) { count = visit.PlayerById("somebody").User.Chips; });
        return count;
    };
    const auto requests = [&](const char *inviter) {
        std::vector<std::string> from;
        Settle();
        Game.Server.Visit(
            [&](OrdovaServer::Visit &visit) { from = visit.Of<OrdovaServer::Relations>(inviter).Requests; });
        return from;
    };
    const std::string link = "https://play.example/#";
    // Nobody is logged in yet, so the link has to be kept until the login has made the account.
    Get<LinkService>().LinkReceived(link + "somebody"); // before he is logged in
    EnterLobby();
    const int64_t reward = chips();
    EXPECT_GT(reward, 0);
    EXPECT_THAT(requests("somebody"), ElementsAre(User().UserId));
    // The same link once more must not pay again; chips() settles first, so a second reward would
    // have arrived by then.
    Get<LinkService>().LinkReceived(link + "somebody");
    EXPECT_EQ(chips(), reward);

    // The second login finds an existing account. Now even an inviter who hasn't been used yet
    // gets no request.
    Game.Connection->LogOut(false);
    Game.WaitFor([this] { return !Game.IsInLobby(); });
    EnterLobby(); // new no more
    Get<LinkService>().LinkReceived(link + "another");
    EXPECT_THAT(requests("another"), testing::IsEmpty());
}

// ---- Statistics ----

TEST_F(OutsideServices, EachStepOfAPlayersWayIsToldOnce) {
    // A reference to the growing list, so each later look sees what has been told since.
    const auto &told = Game.Ui.FindComponent<NoAnalytics>()->Asked;
    const auto count = [&told](const char *what) { return std::ranges::count(told, what); };
    EnterLobby();
    EXPECT_EQ(count("applaunch/IsNewUser=1"), 1);
    EXPECT_EQ(count("track/applaunch"), 1);
    EXPECT_EQ(count("HighConversionFunnel/Action=Loading"), 1);
    EXPECT_EQ(count("HighConversionFunnel/Action=LoginComplete"), 1);
    EXPECT_EQ(count("BallShootTutorialFunnel/Action=LoginComplete"), 1);
    std::vector<std::string> way; // of this device
    // Keeps what follows the first equals sign, so "ClientFunnel/Action=Inited" gives "Inited".
    // ElementsAre then checks the order as well as the number of steps.
    for (const std::string &what : told)
        if (what.starts_with("ClientFunnel/")) way.push_back(what.substr(what.find('=') + 1));
    EXPECT_THAT(way, ElementsAre("GameInited", "InitStarted", "Inited", "LoginSuccess", "LoginRequestSent",
                                 "LoggedIn"));

    auto &funnels = Get<FunnelManager>();
    funnels.ScreenShown("Main");
    EXPECT_EQ(told.back(), "ClientFunnel/Action=InLobby");
    // None of the next three calls may add anything: LoggedIn lies behind InLobby, CueHit belongs
    // to no funnel, and InGame comes while he is offline.
    const size_t before = told.size();
    funnels.SendClientEngineFunnel(ClientFunnel::LoggedIn); // he has come farther
    funnels.SendPlayerStateToFunnels(PlayerState::CueHit);  // in no funnel
    Get<Connectivity>().IsOffline = true;
    funnels.SendClientEngineFunnel(ClientFunnel::InGame);
    EXPECT_EQ(told.size(), before);
    // The step that failed offline must not count as reached, or it would be held back now as one
    // already told.
    Get<Connectivity>().IsOffline = false;
    funnels.SendClientEngineFunnel(ClientFunnel::InGame);
    EXPECT_EQ(told.back(), "ClientFunnel/Action=InGame");
    Get<KeepAlive>().PingServer();
    EXPECT_EQ(told.back(), "screen/Available");
}

TEST(DeepLinks, AreReadAsTheNetworkWritesThem) {
    // Of two values for ref the later one, y, counts. The ids are parted only at the capital %2C,
    // so 1%2C2%2c3 gives two of them, "1" and "2%2c3".
    const std::string link = "game://open?ref=x&request_ids=1%2C2%2c3&rewardId=a=b&ref=y&more";
    const auto data = OrdovaService::DeepLinkData::ParseQueryString(link);
    EXPECT_EQ(data.DeepLink, link);
    EXPECT_EQ(data.Ref, "y");
    EXPECT_THAT(data.RequestIds, ElementsAre("1", "2%2c3"));
    EXPECT_EQ(data.RewardId, "") << "two signs";
    // Without a question mark there is no query, so what looks like a pair isn't read as one.
    EXPECT_EQ(OrdovaService::DeepLinkData::ParseQueryString("game://ref=x").Ref, "");
}

// ---- Texts ----

TEST_F(OutsideServices, ChangedTextsComeFromTheContentHost) {
    const Localization &texts = *Localization::Instance();
    const std::string cancel = texts.Get("ID_Cancel");
    // The answer must be ordered before the download starts. It holds one text per language, with
    // lines of the form "ID = words".
    Game.Server.Order({.Path = "content/localization/Android/localization",
                       .Status = 200,
                       .Body = R"({"English":"ID_Ok = All right"})"});
    // Leads the download to the test's own server.
    Game.Connection->Config.SetBackend(Game.Server.Url());
    DownloadTexts(*Game.Connection);
    EnterLobby();
    Game.WaitFor([&] { return texts.Get("ID_Ok") == "All right"; });
    // The download names only ID_Ok. Texts that it doesn't mention keep their words, so it is laid
    // over the old ones and doesn't replace them.
    EXPECT_EQ(texts.Get("ID_Cancel"), cancel);
}

// ---- Permissions ----

TEST_F(OutsideServices, TheLoginWaitsForPermissionsAndBeginsOnce) {
    auto &device = *Game.Ui.FindComponent<FreeDevice>();
    auto &permissions = Get<PermissionManager>();
    permissions.AndroidPermissions = {"storage"};
    // The device says no to the storage permission, so the login stops at a question instead of
    // going on.
    device.Refuses = true;
    int logins = 0;
    Get<LoginCoordinator>().LoginRequestSent.Add([&] { ++logins; });
    Game.WaitFor([this] { return Game.IsAsked(); });
    EXPECT_EQ(Game.Box().View.Description->Shown(), Localization::Localize("ID_PermissionErrorDescription"));
    // After such an answer asking again would be of no use, so the first button has to lead to the
    // device's settings.
    device.Refusal = DevicePermissions::Answer::NeverAskAgain;
    Game.Buttons().front()->Click();
    EXPECT_THAT(device.Asked, testing::Contains("settings"));
    Game.WaitFor([this] { return Game.IsAsked(); });
    // Only now does the device agree, and the last button of the second question lets the login go
    // on.
    device.Refuses = false;
    Game.Buttons().back()->Click();
    EnterLobby();
    // A permission granted later must not set off the login a second time; three frames give a
    // wrong one the time to show itself.
    permissions.RequestPermission("camera"); // the loading screen is gone
    Game.Ui.RunFrames(3);
    EXPECT_EQ(logins, 1);
}

// ---- The store's page ----

TEST_F(OutsideServices, AnOldGameOpensTheStoresPageAndQuits) {
    OrdovaService::ResponseResult<OrdovaService::LoginResponse> refusal;
    refusal.Status = OrdovaService::ResponseCode::ClientOutDated;
    // The refusal is ordered as the answer to the login's own path. It comes with status 200, so
    // the game has to learn of it from the body.
    Game.Server.Order({.Path = std::string("api/") + OrdovaService::Calls::Login.Path,
                       .Status = 200,
                       .Body = Engine::WriteJson(refusal)});
    Game.Connection->Config.AppLink = "https://store.example/game";
    Game.Connection->Config.StoreLink = "store://game";
    std::vector<std::string> opened;
    // Opening has to come before quitting, which is checked inside the call. Returning true says
    // that the address was taken; of the two links that are set, only the web page may then be
    // opened.
    Get<VantikUrlManager>().Open = [&](const std::string &url) {
        EXPECT_FALSE(Game.HasQuit);
        opened.push_back(url);
        return true; // also where no app takes it
    };
    Game.WaitFor([this] { return Game.IsAsked(); });
    Game.Buttons().back()->Click();
    EXPECT_THAT(opened, ElementsAre("https://store.example/game"));
    EXPECT_TRUE(Game.HasQuit);
}

TEST_F(OutsideServices, OnlyPagesOfTheWebAreOpened) {
    std::vector<std::string> opened;
    Get<VantikUrlManager>().Open = [&](const std::string &url) {
        opened.push_back(url);
        return true;
    };
    // Neither address belongs to the web, so Open isn't even called and the result is false.
    EXPECT_FALSE(Get<VantikUrlManager>().OpenUrl("file:///etc/passwd", "ssh://host"));
    EXPECT_TRUE(Get<VantikUrlManager>().OpenUrl("https://news.example/1", "other://app"));
    EXPECT_THAT(opened, ElementsAre("https://news.example/1"));
}

// ---- What is told in passing ----

TEST_F(OutsideServices, ANotificationStaysWhereItIsWhenAnotherComes) {
    auto &notifications = Get<NotificationManager>();
    // The layout is brought up to date first, as the rectangle would otherwise be that of an
    // earlier frame. Needs a notification on show.
    const auto place = [&] {
        Game.Ui.Interface.Layout();
        return notifications.Shown()->Panel->ScreenRect();
    };
    notifications.ShowNotification({"One", "lower left"});
    Game.Ui.Run(1);
    const Engine::Rect before = place();
    EXPECT_GT(before.X, 0);
    // Waits its turn: "One" keeps its place and words until its time is over, although "Two"
    // belongs on the other side.
    notifications.ShowNotification({"Two", "upper right", nullptr, true});
    Game.Ui.Run(1);
    EXPECT_EQ(place(), before);
    EXPECT_EQ(notifications.Shown()->Header->Shown(), "One");
    Game.Ui.Run(NotificationManager::ShowDuration);
    EXPECT_EQ(notifications.Shown()->Header->Shown(), "Two");
    // Y grows upwards, so the upper place has the greater one.
    EXPECT_GT(place().Y, before.Y);
    Game.Ui.Run(NotificationManager::ShowDuration + 1);
    EXPECT_FALSE(notifications.Shown());

    notifications.ShowNotification({"Bought", "upper right", nullptr, true});
    Game.Ui.Run(1);
    // Covering hides the notification and stops its clock. It stays covered for longer than a
    // whole ShowDuration and must still be there afterwards.
    notifications.SetRightCovered(true); // a question with its buttons
    EXPECT_FALSE(notifications.Shown());
    Game.Ui.Run(NotificationManager::ShowDuration + 1);
    notifications.SetRightCovered(false);
    Game.Ui.Run(1);
    ASSERT_TRUE(notifications.Shown());
    EXPECT_EQ(notifications.Shown()->Header->Shown(), "Bought");
    Game.Ui.Run(NotificationManager::ShowDuration);

    for (const char *name : {"Three", "Four"}) notifications.ShowNotification({name, "of a match"});
    Game.Ui.Run(1);
    // Drops the one on show and the one waiting, so "Four" doesn't turn up in the lobby.
    notifications.DropAll();
    EXPECT_FALSE(notifications.Shown());
    notifications.ShowNotification({"Five", "in the lobby"});
    // "Three" had run for one second. If its clock still counted, it would reach 1 + (ShowDuration
    // - 1), a full ShowDuration, and take "Five" away too early.
    Game.Ui.Run(NotificationManager::ShowDuration - 1); // the clock of the third one has stopped
    EXPECT_EQ(notifications.Shown()->Header->Shown(), "Five");
}
