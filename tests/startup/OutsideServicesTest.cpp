#include "backend/contracts/GameData.h"
#include "foundation/PlayerPrefConstants.h"
#include "startup/services/DevicePermissions.h"
#include "startup/services/LinkService.h"
#include "startup/services/NotificationManager.h"
#include "startup/services/OneSignalConnection.h"
#include "startup/services/PermissionManager.h"
#include "startup/services/PushService.h"
#include "backend/VantikUrlManager.h"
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
    void EnterLobby() {
        Game.WaitFor([this] { return Game.IsInLobby(); });
    }
    void Settle() {
        Game.WaitFor([this] { return !Get<RequestPipeline>().IsWaiting(); });
    }
    const OrdovaService::UserData &User() { return *Game.Connection->PlayerData->UserData; }
};
} // namespace

TEST_F(OutsideServices, APushIdIsSentWhenItComesAndNeverForgotten) {
    EnterLobby();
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
    Game.Server.Visit([&](auto &visit) { visit.PlayerById(player).PushNotifId = "another device"; });
    EnterLobby();
    EXPECT_EQ(known(), "device 1");
}

TEST_F(OutsideServices, ANotificationLeadsToADuelOrAReward) {
    const auto &push = Get<OneSignalConnection>();
    const auto open = Get<PushService>().NotificationOpened;
    open({{"pushNotifRewardId", "7"}});
    open({{"duelId", "3"}, {"opponentElo", "950"}, {"pushNotifRewardId", "8"}});
    open({});
    EXPECT_THAT((std::vector{push.DuelId, push.OpponentElo, push.PushNotifRewardId}),
                ElementsAre("3", "950", "7"));
}

TEST_F(OutsideServices, WhoeverBroughtANewPlayerIsRewardedOnce) {
    std::string inviter;
    Game.Server.Visit([&](OrdovaServer::Visit &visit) {
        inviter = "somebody";
        Account &account = visit.Of<Account>(inviter);
        account.User.UserId = inviter;
        account.User.SignupDate = visit.Now() - std::chrono::hours(1);
    });
    const auto chips = [&] {
        int64_t count = 0;
        Settle();
        Game.Server.Visit([&](auto &visit) { count = visit.PlayerById(inviter).User.Chips; });
        return count;
    };
    const std::string link = "https://play.example/#" + inviter;
    Get<LinkService>().LinkReceived(link); // before he is logged in
    EnterLobby();
    const int64_t reward = chips();
    EXPECT_GT(reward, 0);
    Get<LinkService>().LinkReceived(link);
    EXPECT_EQ(chips(), reward);
}

// ---- Permissions ----

TEST_F(OutsideServices, TheLoginWaitsForPermissionsAndBeginsOnce) {
    auto &device = *Game.Ui.FindComponent<FreeDevice>();
    auto &permissions = Get<PermissionManager>();
    permissions.AndroidPermissions = {"storage"};
    device.Refuses = true;
    int logins = 0;
    Get<LoginCoordinator>().LoginRequestSent.Add([&] { ++logins; });
    Game.WaitFor([this] { return Game.IsAsked(); });
    EXPECT_EQ(Game.Box().View.Description->Shown(), Localization::Localize("ID_PermissionErrorDescription"));
    device.Refusal = DevicePermissions::Answer::NeverAskAgain;
    Game.Buttons().front()->Click();
    EXPECT_THAT(device.Asked, testing::Contains("settings"));
    Game.WaitFor([this] { return Game.IsAsked(); });
    device.Refuses = false;
    Game.Buttons().back()->Click();
    EnterLobby();
    permissions.RequestPermission("camera"); // the loading screen is gone
    Game.Ui.RunFrames(3);
    EXPECT_EQ(logins, 1);
}

// ---- The store's page ----

TEST_F(OutsideServices, AnOldGameOpensTheStoresPageAndQuits) {
    OrdovaService::ResponseResult<OrdovaService::LoginResponse> refusal;
    refusal.Status = OrdovaService::ResponseCode::ClientOutDated;
    Game.Server.Order({.Path = std::string("api/") + OrdovaService::Calls::Login.Path,
                       .Status = 200,
                       .Body = Engine::WriteJson(refusal)});
    Game.Connection->Config.AppLink = "https://store.example/game";
    Game.Connection->Config.StoreLink = "store://game";
    std::vector<std::string> opened;
    Get<VantikUrlManager>().Open = [&](const std::string &url) {
        EXPECT_FALSE(Game.HasQuit);
        opened.push_back(url);
        return url.starts_with("https"); // this device has no such app
    };
    Game.WaitFor([this] { return Game.IsAsked(); });
    Game.Buttons().back()->Click();
    EXPECT_THAT(opened, ElementsAre("store://game", "https://store.example/game"));
    EXPECT_TRUE(Game.HasQuit);
}

TEST_F(OutsideServices, OnlyPagesOfTheWebAreOpened) {
    std::vector<std::string> opened;
    Get<VantikUrlManager>().Open = [&](const std::string &url) {
        opened.push_back(url);
        return true;
    };
    EXPECT_FALSE(Get<VantikUrlManager>().OpenUrl("file:///etc/passwd", "ssh://host"));
    EXPECT_TRUE(Get<VantikUrlManager>().OpenUrl("https://news.example/1", "other://app"));
    EXPECT_THAT(opened, ElementsAre("https://news.example/1"));
}

// ---- What is told in passing ----

TEST_F(OutsideServices, ANotificationStaysWhereItIsWhenAnotherComes) {
    auto &notifications = Get<NotificationManager>();
    const auto place = [&] {
        Game.Ui.Interface.Layout();
        return notifications.Shown()->Panel->ScreenRect();
    };
    notifications.ShowNotification({"One", "lower left"});
    Game.Ui.Run(1);
    const Engine::Rect before = place();
    EXPECT_GT(before.X, 0);
    notifications.ShowNotification({"Two", "upper right", nullptr, true});
    Game.Ui.Run(1);
    EXPECT_EQ(place(), before);
    EXPECT_EQ(notifications.Shown()->Header->Shown(), "One");
    Game.Ui.Run(NotificationManager::ShowDuration);
    EXPECT_EQ(notifications.Shown()->Header->Shown(), "Two");
    EXPECT_GT(place().Y, before.Y);
    Game.Ui.Run(NotificationManager::ShowDuration + 1);
    EXPECT_FALSE(notifications.Shown());
}
