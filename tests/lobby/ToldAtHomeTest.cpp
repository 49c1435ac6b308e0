#include "backend/AccountEvents.h"
#include "economy/ExpiredItemsPanel.h"
#include "home/MainPanel.h"
#include "lobby/LevelUpPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/RewardPopupPanel.h"
#include "lobby/TopBar.h"
#include "lobby/UserDataRefresh.h"
#include "protocol/AccountData.h"
#include "server/Levels.h"
#include "social/TrophyEarnedPanel.h"
#include "support/GameAtHome.h"
#include "support/TestPlayer.h"

using namespace Ordova;
using namespace OrdovaService;

// What somebody has earned or lost, he hears of.
struct ToldAtHome : GameAtHome {
    const std::string Id = User().UserId;

    void Change(const std::function<void(OrdovaServer::Visit &, OrdovaServer::Account &)> &change) {
        Server.Visit([&](OrdovaServer::Visit &visit) { change(visit, visit.PlayerById(Id)); });
    }
    template <class Panel>
    bool Sees() {
        return Ann.WaitFor([&] {
            auto *lobby = Game.World().Try<LobbyManager>();
            return lobby && !lobby->IsShowHideAnimationActive() &&
                   dynamic_cast<Panel *>(lobby->CurrentPanel());
        });
    }
    void Refresh() {
        bool isThere = false;
        auto &refresh = Ann.The<UserDataRefresh>();
        const auto handler = refresh.OnUserDataUpdated.Add([&] { isThere = true; });
        refresh.SendGetUserDataRequest();
        EXPECT_TRUE(Ann.WaitFor([&] { return isThere; }));
        refresh.OnUserDataUpdated.Remove(handler);
    }
};

TEST_F(ToldAtHome, WhatARecordBringsWhileHeIsThere) {
    Change([](auto &, auto &account) {
        account.User.XP = 9000; // level 10 has a trophy
        account.User.ExpiredItemList.push_back({.ItemData = account.User.UserItems.front().ItemData});
    });
    auto &connection = Ann.The<WebApiConnection>(); // any screen may ask for the record
    connection.Post(Calls::GetUserData, &connection,
                    [&](const auto &answer) { connection.SetUserData(answer.Data); });
    ASSERT_TRUE(Sees<TrophyEarnedPanel>());
    Ann.The<LobbyManager>().Back();
    EXPECT_TRUE(Sees<ExpiredItemsPanel>());
}

// The screen that asked is gone when the record comes, as when a match begins.
TEST_F(ToldAtHome, WhatARecordBringsThatNobodyWaitsFor) {
    Change([](auto &, auto &account) {
        account.User.XP = 9000;
        account.User.RewardItems = {{.GoldAmount = 7}};
    });
    using Fault = ServerAtTest::Fault;
    Server.Order({Fault::Kind::LateAnswer, std::string("api/") + Calls::GetUserData.Path, 0, "", true});
    auto &screen = Game.World().Root().Child("Screen");
    Ann.The<AccountEvents>().AskForRecord(&screen.Add<VantikBehaviour>(), [](const auto &) { FAIL(); });
    screen.Destroy();
    Ann.Wait(0.1);
    ASSERT_TRUE(Ann.WaitFor([&] {
        Server.LetGo();
        return !Ann.The<RequestPipeline>().IsWaiting();
    }));
    Server.Do([](OrdovaServer::Server &server) { server.Faults.End(); });
    ASSERT_TRUE(Sees<TrophyEarnedPanel>());
    Ann.The<LobbyManager>().Back();
    Refresh();
    EXPECT_TRUE(Sees<RewardPopupPanel>());
}

TEST_F(ToldAtHome, WhatALoginCatchesUpOn) {
    Server.Do([this](OrdovaServer::Server &server) {
        server.OnQuery = [this, &server](const OrdovaServer::HttpQuery &query) {
            if (query.Path != std::string("api/") + Calls::GetGameData.Path) return;
            server.TheWorld.Do([this](OrdovaServer::Visit &visit) { // before the game can hear pushes
                GainXP(visit, visit.PlayerById(Id), 200);
            });
        };
    });
    Ann.The<WebApiConnection>().LogOut(false);
    EXPECT_TRUE(Sees<LevelUpPanel>());
    Server.Do([](OrdovaServer::Server &server) { server.OnQuery = {}; });
}

TEST_F(ToldAtHome, GiftsOfTheLoginOnceHeIsThroughTheTutorial) {
    auto &connection = Ann.The<WebApiConnection>();
    connection.TutorialCompleted(false);
    connection.PlayerData->UserData->RewardItems = {{.GoldAmount = 7}};
    Refresh();
    Ann.Wait(1);
    EXPECT_FALSE(dynamic_cast<RewardPopupPanel *>(Ann.The<LobbyManager>().CurrentPanel()));
    connection.TutorialCompleted(true);
    Refresh();
    EXPECT_TRUE(Sees<RewardPopupPanel>());
}

TEST_F(ToldAtHome, TheStarsOfANewLevelAreInTheTopBar) {
    const auto &bar = Ann.The<TopBar>().View;
    const int before = Ann.The<WebApiConnection>().PlayerData->Star();
    Change([](auto &visit, auto &account) {
        for (const int level = account.User.GetLevel(); account.User.GetLevel() == level;)
            GainXP(visit, account, 10);
    });
    ASSERT_TRUE(Sees<LevelUpPanel>());
    const int now = Ann.The<WebApiConnection>().PlayerData->Star();
    EXPECT_GT(now, before);
    EXPECT_NEAR(bar.Stars->Value, now / 10., 0.01);
}
