#include "economy/LobbyPurchases.h"
#include "economy/PaymentPanel.h"
#include "foundation/Localization.h"
#include "home/MainPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/RewardPopupPanel.h"
#include "match/MatchLine.h"
#include "match/MatchScene.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/MatchResultPanel.h"
#include "outside_services/AdvertisementCard.h"
#include "server/Matches.h"
#include "support/GameAtHome.h"
using namespace Ordova;

// Where players are offered videos.
struct VideosAtHome : GameAtHome {
    int64_t Chips = User().Chips;

    void WatchToTheEnd() {
        const auto &service = Ann.The<AdvertisementCard>();
        ASSERT_TRUE(Ann.WaitFor([&] { return service.Card() && Ann.CanPress(*service.Card()->Finish); }));
        Ann.Tap(*service.Card()->Finish);
    }
};

TEST_F(VideosAtHome, FreeChipsComeBackAfterAWhile) {
    Press<MainPanel>(&Views::Home::FreeChips);
    WatchToTheEnd();
    EXPECT_TRUE(Ann.WaitFor([&] { return User().Chips == Chips + 100; }));
    Ann.Wait(0.1);
    const Views::Home &home = Ann.The<MainPanel>().View;
    EXPECT_FALSE(home.FreeChips->Object().Active());
    EXPECT_TRUE(home.FreeChipsIn->Object().Active());
    EXPECT_THAT(home.Countdown->Shown(), testing::ContainsRegex("27:00|26:5"));
}

TEST_F(VideosAtHome, WhatWasWonIsThereOfflineToo) {
    Press<MainPanel>(&Views::Home::FreeChips);
    WatchToTheEnd();
    ASSERT_TRUE(Ann.WaitFor([&] { return User().Chips == Chips + 100; }));
    Ann.The<WebApiConnection>().LogOut(true);
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.Scene() != "Lobby"; }));
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.Scene() == "Lobby"; }));
    EXPECT_EQ(User().Chips, Chips + 100);
}

TEST_F(VideosAtHome, WhoLacksChipsForAnArenaIsOfferedOneAfterTheOther) {
    constexpr int each = 200;
    auto &lobby = Ann.The<LobbyManager>();
    lobby.GoToPanel(PanelType::TournamentEntry);
    ASSERT_TRUE(Ann.WaitFor([&] { return lobby.CurrentPanel()->PanelType == PanelType::TournamentEntry; }));
    Ann.The<LobbyPurchases>().GoToNotEnoughCurrencyPopup("It costs more", PriceType::Chip, Chips + 1);
    Press<PaymentPanel>(&Views::MoneyShop::FreeVideo);
    WatchToTheEnd();
    ASSERT_TRUE(Ann.WaitFor([&] { return User().Chips == Chips + each; }));
    Press<RewardPopupPanel>(&Views::Received::WatchAgain);
    WatchToTheEnd();
    EXPECT_TRUE(Ann.WaitFor([&] { return User().Chips == Chips + 2 * each; }));
}

TEST_F(VideosAtHome, AMatchBringsTwiceAsMuch) {
    Server.Visit([&](OrdovaServer::Visit &visit) {
        visit.TheWorld().Catalogue.MatchRules.ShortestWin = {};
        for (const auto &ware : visit.TheWorld().Catalogue.Wares)
            if (ware.Item.Name == "Booster")
                visit.PlayerById(User().UserId)
                    .User.UserItems.push_back(OrdovaServer::Owned(ware.Item, visit.Now()));
        visit.Of<OrdovaServer::ComputerMatches>(User().UserId)
            .Add(GameType::EightBall, Bet::Casual, visit.Now());
    });
    auto &connection = Ann.The<WebApiConnection>();
    EnterLocalMatch(connection, GameType::EightBall, MatchType::VersusAI, true); // as if against a person
    ASSERT_TRUE(Ann.WaitFor([&] {
        const auto *match = Game.World().FindComponent<V2VantikGameManager>();
        return match && match->IsGameStarted;
    }));
    Ann.The<V2VantikGameManager>().Line().SendGameResult({GameResultType::Player1Win});
    Ann.Wait(2);
    EXPECT_EQ(Ann.The<MatchResultPanel>().View.Boost->Shown(), "Booster: 50% more XP");
    Press<MatchResultPanel>(&Views::Result::FreeVideo);
    const int64_t won = User().Chips - Chips;
    EXPECT_GT(won, 0);
    WatchToTheEnd();
    EXPECT_TRUE(Ann.WaitFor([&] { return User().Chips == Chips + 2 * won; }));
    Ann.Wait(1.5); // it counts up
    const Views::Result &result = Ann.The<MatchResultPanel>().View;
    EXPECT_FALSE(result.FreeVideo->Object().Active());
    EXPECT_EQ(result.Total->Shown(), std::to_string(2 * won));
    int64_t sum = 0;
    std::vector<Engine::Text *> texts;
    result.Rewards->Object().FindAll(texts);
    for (const Engine::Text *text : texts)
        if (text->Object().Name == "Amount") sum += std::stoi(text->Shown());
    EXPECT_EQ(sum, 2 * won);

    Ann.The<AdvertisementCard>().HasInterstitials = true;
    Press<MatchResultPanel>(&Views::Result::Lobby);
    WatchToTheEnd();
    EXPECT_TRUE(Ann.WaitFor([&] { return Ann.Scene() == "Lobby"; }));
    EXPECT_EQ(User().Chips, Chips + 2 * won);
}
