#include "challenges/ChallangeStepsPanel.h"
#include "challenges/ChallengeInfoPopupPanel.h"
#include "challenges/ChallengeMessageBox.h"
#include "challenges/ChallengesPanel.h"
#include "economy/CueInspectPanel.h"
#include "economy/InventoryItemScrollAdapter.h"
#include "economy/InventoryPanel.h"
#include "economy/OpenChestPanel.h"
#include "economy/PaymentPanel.h"
#include "economy/PurchasePanel.h"
#include "economy/store/StoreCard.h"
#include "foundation/Localization.h"
#include "lobby/LevelUpPanel.h"
#include "lobby/RewardPopupPanel.h"
#include "lobby/TopBar.h"
#include "match_ui/IngameMessageBox.h"
#include "match_ui/purchases/DetailedItemInfo.h"
#include "match_ui/purchases/IngamePaymentPanel.h"
#include "match_ui/purchases/RechargePopupPanel.h"
#include "protocol/GameData.h"
#include "season/OffersPanel.h"
#include "season/PurchaseRankAndRewardPanel.h"
#include "season/VantikPassRewardPanel.h"
#include "server/Goods.h"
#include "social/TrophyEarnedPanel.h"
#include "startup/RankedRoad.h"
#include "table/V2Cue.h"
#include <algorithm>
using namespace Ordova;
using namespace OrdovaService;
using Fault = ServerAtTest::Fault;

namespace {
struct Evening : RankedRoad {
    // His, by its name. In the record that the game shows.
    const UserItemData &Owned(const std::string &name) {
        const auto &items = Shown().UserItems;
        const auto found =
            std::ranges::find(items, name, [](const UserItemData &item) { return item.ItemData.Name; });
        Must(found != items.end(), name);
        return *found;
    }
    // In the equipment: the card of a thing.
    const Engine::SceneObject &Card(const std::string &name) {
        WaitForAnswers();
        Ann->Wait(0.2);
        InventoryPanel &equipment = Ann->The<InventoryPanel>();
        auto &list = *equipment.View.Items->Object().Find<InventoryItemScrollAdapter>();
        const auto &items = list.Items();
        const auto found = std::ranges::find(
            items, name, [](const PurchasableItemData &item) { return item.ItemData.Name; });
        Must(found != items.end(), name);
        list.ScrollTo(int(found - items.begin()));
        Ann->Wait(0.2);
        return equipment.View.Items->RowOf(int(found - items.begin()))->Object();
    }
    void TapOn(const Engine::SceneObject &card, const char *button) {
        Ann->Tap(*card.FindObject(button)->Find<Engine::Widget>());
    }
    template <class Panel>
    Panel &Info() {
        Must(WaitFor(
                 [&] {
                     auto *panel = Game->World().FindComponent<Panel>();
                     return panel && panel->gameObject().Active();
                 },
                 10),
             typeid(Panel).name());
        return Ann->The<Panel>();
    }
    void OpenChest() { // from its own screen on
        WaitForScreen(PanelType::OpenChestPanel);
        Server.Visit([](OrdovaServer::Visit &visit) { // chips are inside, whatever might have been
            for (auto &[chest, contents] : visit.TheWorld().Catalogue.Chests)
                contents.erase(contents.begin() + 1, contents.end());
        });
        Ann->Press<OpenChestPanel>(&Views::Chest::Open);
        Ann->Wait(0.9);
        WaitForAnswers();
        Ann->Wait(0.3);
        WaitForScreen(PanelType::RewardPopup);
        Ann->Press<RewardPopupPanel>(&Views::Received::Continue);
        WaitForScreen(PanelType::OpenChestPanel);
    }
    void Pay(bool pays) { // at the store, which takes no money
        auto &store = Ann->The<StoreCard>();
        Must(WaitFor([&] { return store.Card(); }), "the store");
        Ann->Tap(pays ? *store.Card()->Pay : *store.Card()->Cancel);
    }
};

// Hears what the lobby tells, and compares it with what the server has given.
struct ToldEvening : Evening {
    std::vector<std::string> Trophies; // by their names on the screen
    std::vector<std::string> Others;   // screens that told something else
    int Level = 1, RankRewards = 0;

    bool IsNews(const VantikPanel &panel) {
        return panel.ShowOption == ShowPanelOption::Popup ||
               panel.PanelType == PanelType::VantikPassPurchaseRankAndRewardPanel;
    }
    void HearNews() { // and closes it
        const auto isThere = [this] {
            return !Lobby().IsShowHideAnimationActive() && !Lobby().IsLoading() &&
                   IsNews(*Lobby().CurrentPanel());
        };
        while (WaitFor(isThere, 4)) {
            Ann->Wait(1.5); // it has said everything
            const PanelType told = Lobby().CurrentPanel()->PanelType;
            if (told == PanelType::VantikPassPurchaseRankAndRewardPanel) {
                ++RankRewards;
                Ann->Press<PurchaseRankAndRewardPanel>(&Views::PurchaseRank::Next);
                continue;
            }
            if (told == PanelType::TrophyEarnedPanel)
                Trophies.push_back(Ann->The<TrophyEarnedPanel>().View.Name->Shown());
            else if (told == PanelType::LevelUpPanel)
                Level = std::stoi(Ann->The<LevelUpPanel>().View.Level->Shown());
            else
                Others.push_back(NameOf(told));
            Lobby().Back();
        }
    }
    std::vector<std::string> Earned() { // trophies, as the server lists them
        std::optional<std::vector<std::string>> names;
        Connection().Post(Calls::GetTrophies, &Connection(), [&](const auto &answer) {
            names.emplace();
            for (const TrophyItemData &trophy : answer.Data)
                names->insert(names->end(), size_t(trophy.EarnedCount),
                              Localization::Localize(trophy.Description));
        });
        Must(WaitFor([&] { return names.has_value(); }), "trophies");
        return *names;
    }
    static auto Things(const UserData &user) {
        std::map<std::string, int> things;
        for (const UserItemData &item : user.UserItems) things[item.ItemData.Name] += item.Amount;
        return things;
    }
    // Whatever he has earned is told, known to his game, and on the screen.
    void ExpectAllIsTold() {
        HearNews();
        ExpectTruth();
        const UserData &shown = Shown(), real = True();
        EXPECT_EQ(shown.Gold, real.Gold);
        EXPECT_EQ(Things(shown), Things(real));
        EXPECT_EQ(shown.UserSeasonProgressData.TotalStarsGained,
                  real.UserSeasonProgressData.TotalStarsGained);
        EXPECT_EQ(shown.ChallengeProgress.size(), real.ChallengeProgress.size());
        EXPECT_EQ(Level, real.GetLevel());
        EXPECT_THAT(Trophies, testing::UnorderedElementsAreArray(Earned()));
        const int rank = real.UserSeasonProgressData.Rank();
        const bool hasPass = real.UserSeasonProgressData.IsVantikPassPlayer;
        EXPECT_EQ(RankRewards, int(PurchaseRankAndRewardPanel::GetRewardItemDetailDataList(
                                       hasPass, hasPass ? 1 : 2, rank, 1, *Connection().PlayerData)
                                       .size()));
        const Views::TopBar &bar = Ann->The<TopBar>().View;
        const auto number = [](const Engine::Text &text) {
            std::string digits = text.Shown();
            std::erase_if(digits, [](char sign) { return sign < '0' || sign > '9'; });
            return digits;
        };
        EXPECT_EQ(number(*bar.ChipCount), std::to_string(real.Chips));
        EXPECT_EQ(number(*bar.GoldCount), std::to_string(real.Gold));
        EXPECT_EQ(number(*bar.Level), std::to_string(real.GetLevel()));
        EXPECT_EQ(number(*bar.Rank), std::to_string(rank));
    }
    void GoHome() {
        for (HearNews(); !IsOpen(PanelType::Main); HearNews()) Lobby().Back();
        WaitForScreen(PanelType::Main);
    }
    void WinAStep() {
        Ann->Press<MainPanel>(&Views::Home::Challenges);
        WaitForScreen(PanelType::Challenges);
        Ann->Tap(*Ann->The<ChallengesPanel>()
                      .View.Challenges->Object()
                      .Children()
                      .front()
                      ->Find<Engine::Button>());
        WaitForScreen(PanelType::ChallangeSteps);
        Ann->Tap(*Ann->The<ChallangeStepsPanel>().View.Steps->RowOf(0)->Object().FindBelow<Engine::Button>());
        Must(WaitFor([&] { return Ann->Scene() == "Match" && Ann->Match().IsGameStarted; }), "the step");
        for (int said = 0; said < 2; ++said)
            Ann->Press<ChallengeMessageBox>(&Views::ChallengeMessage::Ticket);
        Ann->Press<ChallengeInfoPopupPanel>(&Views::ChallengeInfo::Start);
        const auto isOver = [&] { return Ann->The<ChallengeMessageBox>().IsVisible; };
        for (;;) {
            Must(WaitFor([&] { return Ann->Match().Cue->IsReady() || isOver(); }, 60), "the next shot");
            if (isOver()) break;
            const auto &balls = Ann->Match().Balls;
            const auto next = std::ranges::find_if(balls, [](const auto &ball) {
                return ball->Active() && ball->template Find<V2Ball>()->ID > 0;
            });
            Put((*next)->Find<V2Ball>()->ID, 0.8);
            Put(0, 4.5);
            const auto way = Engine::Normalized(FirstPocket().Out);
            Ann->Match().HitCueBall({way, {0, 0, 0}, Ann->Match().Cue->PowerOf(0.3)});
            Ann->Wait(0.1);
        }
        Ann->Press<ChallengeMessageBox>(&Views::ChallengeMessage::Close);
        Must(WaitFor([&] { return Ann->Scene() == "Lobby"; }), "the lobby");
    }
};
} // namespace

TEST_F(Evening, WhatIsEarnedBuysACueThatIsFeltAndLasts) {
    Start();
    Server.Visit([&](OrdovaServer::Visit &visit) { visit.PlayerById(Shown().UserId).User.Chips += 250; });
    Connection().UpdateUserCurrency(Shown().Chips + 250, Shown().Gold); // he has saved a bit
    EnterArena();
    StartMatch(0);
    const int power = Ann->Match().GamePlayerManager->ThisPlayer()->PlayerItemStatData.Power;
    Win();
    BackToLobby();
    CloseNews();
    WaitForScreen(PanelType::RoundEntry);
    Lobby().Back();
    WaitForScreen(PanelType::Main);
    ASSERT_EQ(Shown().Chips, 1500);

    // A cue for all that he has. The answer gets lost, and it is paid once.
    Ann->Press<MainPanel>(&Views::Home::Equipment);
    WaitForScreen(PanelType::Inventory);
    TapOn(Card("OldOak"), "Pay");
    WaitForScreen(PanelType::CueInspectPanel);
    Ann->Press<CueInspectPanel>(&Views::CueInspector::Equip);
    WaitForScreen(PanelType::PurchasePanel);
    Ann->Press<PurchasePanel>(&Views::Purchase::First);
    Ann->Wait(1);
    Server.Order({Fault::Kind::NoAnswer, "api/shop/buyitem/"});
    Ann->Press<PurchasePanel>(&Views::Purchase::First);
    WaitForScreen(PanelType::RewardPopup);
    EXPECT_EQ(Shown().Chips, 0);
    ExpectTruth();
    Ann->Press<RewardPopupPanel>(&Views::Received::Continue);
    WaitForScreen(PanelType::CueInspectPanel);
    Ann->Press<CueInspectPanel>(&Views::CueInspector::Equip);
    WaitForAnswers();
    EXPECT_TRUE(Owned("OldOak").Equipped);
    Complaints.clear(); // of the lost answer

    // It is felt, and runs dry.
    Server.Visit([&](OrdovaServer::Visit &visit) {
        for (auto &item : visit.PlayerById(Shown().UserId).User.UserItems)
            if (item.ItemData.Name == "OldOak") item.Amount = 1;
    });
    Ann->The<OwnedItems>().IsInventoryDirty = true;
    Lobby().Back();
    WaitForScreen(PanelType::Inventory);
    Lobby().Back();
    WaitForScreen(PanelType::Main);
    Ann->Press<MainPanel>(&Views::Home::Play);
    WaitForScreen(PanelType::RoundEntry);
    StartMatch(1);
    const auto felt = [&] { return Ann->Match().GamePlayerManager->ThisPlayer()->PlayerItemStatData.Power; };
    EXPECT_GT(felt(), power);
    const auto shoot = [&](int chargesLeft) {
        while (Owned("OldOak").Amount != chargesLeft) {
            Must(WaitFor([&] { return Ann->IsAsked(); }, 60), "his turn");
            Ann->Play();
            Ann->Wait(0.5);
        }
    };
    shoot(0);
    Ann->Tap(*Info<RechargePopupPanel>().View.Yes);
    EXPECT_LT(felt(), power);

    // He has no chips, buys gold at the table, and recharges it for that.
    Ann->Tap(*Info<DetailedItemInfo>().View.Chip);
    Info<IngamePaymentPanel>();
    Ann->Press<IngamePaymentPanel>(&Views::IngamePayment::Info);
    Ann->Press<IngameMessageBox>(&Views::MessageBox::First); // lies above it
    Ann->Wait(1);
    Ann->Match().IngameUIManager->GoBackInPanelList();
    Ann->Wait(1);
    const int64_t gold = Shown().Gold;
    Ann->Tap(*Ann->The<DetailedItemInfo>().View.Gold);
    Ann->Wait(1);
    Ann->Tap(*Ann->The<IngameMessageBox>().View.First);
    Must(WaitFor([&] { return Owned("OldOak").Amount == 50; }), "charges");
    EXPECT_EQ(Shown().Gold, gold - 1);
    EXPECT_GT(felt(), power);
    shoot(49);
    LoseByWaiting();
    BackToLobby();
    CloseNews();
    ExpectTruth();

    // Gold for real money, and a chest for it.
    while (!IsOpen(PanelType::Main)) Lobby().Back(), Ann->Wait(0.5);
    Lobby().GoToPanel(PanelType::Inventory);
    WaitForScreen(PanelType::Inventory);
    Ann->Press<InventoryPanel>(&Views::Inventory::Chests);
    TapOn(Card("WoodenChest"), "Pay");
    WaitForScreen(PanelType::OpenChestPanel); // he sees what may be inside
    EXPECT_FALSE(Ann->CanPress(*Ann->The<OpenChestPanel>().View.Open));
    Ann->Press<OpenChestPanel>(&Views::Chest::Buy);
    WaitForScreen(PanelType::PurchasePanel);
    Ann->Press<PurchasePanel>(&Views::Purchase::Second); // for gold, which is short
    WaitForScreen(PanelType::BuyGoldPanel);
    Ann->Tap(*Ann->The<PaymentPanel>().View.Packages->Object().Children()[0]->Find<Engine::Widget>());
    Pay(true);
    WaitForScreen(PanelType::RewardPopup);
    EXPECT_EQ(Shown().Gold, gold - 1 + 100);
    Ann->Press<RewardPopupPanel>(&Views::Received::Continue);
    WaitForScreen(PanelType::OpenChestPanel); // where he was
    Ann->Press<OpenChestPanel>(&Views::Chest::Buy);
    WaitForScreen(PanelType::PurchasePanel);
    Ann->Press<PurchasePanel>(&Views::Purchase::Second);
    Ann->Wait(1);
    Ann->Press<PurchasePanel>(&Views::Purchase::First);
    WaitForScreen(PanelType::RewardPopup);
    Ann->Press<RewardPopupPanel>(&Views::Received::Continue);
    OpenChest();
    EXPECT_FALSE(Ann->CanPress(*Ann->The<OpenChestPanel>().View.Open)) << "it was the only one";
    ExpectTruth();

    // The cue is recharged at home, too.
    Lobby().Back();
    WaitForScreen(PanelType::Inventory);
    Ann->Press<InventoryPanel>(&Views::Inventory::Cues);
    EXPECT_EQ(Owned("OldOak").Amount, 49);
    TapOn(Card("OldOak"), "Pay");
    WaitForScreen(PanelType::PurchasePanel);
    Ann->Press<PurchasePanel>(&Views::Purchase::Second);
    Ann->Wait(1);
    Ann->Press<PurchasePanel>(&Views::Purchase::First);
    WaitForScreen(PanelType::RewardPopup);
    EXPECT_EQ(Owned("OldOak").Amount, 50);

    // All is there the next day.
    Quit();
    Start();
    WaitForScreen(PanelType::Main);
    EXPECT_TRUE(Owned("OldOak").Equipped);
    EXPECT_EQ(Owned("OldOak").Amount, 50);
    EXPECT_EQ(Shown().Gold, True().Gold);
    EXPECT_THAT(Complaints, testing::IsEmpty());
}

TEST_F(ToldEvening, LeavesNothingThatWasEarnedAndNotTold) {
    Start();
    Server.Visit([&](OrdovaServer::Visit &visit) {
        UserData &user = visit.PlayerById(Shown().UserId).User;
        user.Elo = 999; // a victory leads to the next division
        user.Gold = 2000;
        PlayerObjectiveData &mission = user.UserObjectiveList.front();
        mission.Type = ObjectiveType::WinOnlineMatches;
        mission.ProgressGoal = 1;
        for (const auto &ware : visit.TheWorld().Catalogue.Wares)
            if (ware.Item.Name == "WoodenChest") Give(visit, visit.PlayerById(user.UserId), ware.Item);
    });
    EnterArena();
    StartMatch(0);
    Win();
    BackToLobby();
    {
        SCOPED_TRACE("a victory");
        ExpectAllIsTold();
        EXPECT_THAT(Trophies, testing::SizeIs(1));
    }

    GoHome();
    TapOn(Ann->The<MainPanel>().View.Missions->RowOf(0)->Object(), "Claim");
    Ann->Wait(2);
    {
        SCOPED_TRACE("a mission");
        ExpectAllIsTold();
    }

    WinAStep();
    {
        SCOPED_TRACE("a step of a challenge");
        ExpectAllIsTold();
    }

    // The pass, and a rank.
    GoHome();
    Ann->Press<MainPanel>(&Views::Home::Season);
    Ann->Press<VantikPassRewardPanel>(&Views::SeasonPass::UpgradeNow);
    WaitForScreen(PanelType::VantikPassOfferPanel);
    Ann->Tap(*Ann->The<VantikPassOfferPanel>().View.Left->Object().FindObject("Buy")->Find<Engine::Button>());
    Ann->Press<MessageBoxPanel>(&Views::MessageBox::First);
    WaitForScreen(PanelType::VantikPassPurchaseRankAndRewardPanel);
    HearNews();
    WaitForScreen(PanelType::VantikPassReward);
    Ann->Press<VantikPassRewardPanel>(&Views::SeasonPass::PurchaseRank);
    Ann->Press<PurchaseRankAndRewardPanel>(&Views::PurchaseRank::PurchaseButton);
    Must(WaitFor([&] { return Ann->The<PurchaseRankAndRewardPanel>().View.Reached->Object().Active(); }),
         "what it brings");
    GoHome();
    {
        SCOPED_TRACE("a rank");
        ExpectAllIsTold();
    }

    Lobby().GoToPanel(PanelType::Inventory);
    WaitForScreen(PanelType::Inventory);
    Ann->Press<InventoryPanel>(&Views::Inventory::Chests);
    TapOn(Card("WoodenChest"), "Pay");
    OpenChest();
    Lobby().Back();
    GoHome();
    {
        SCOPED_TRACE("a chest");
        ExpectAllIsTold();
    }

    // The line is lost in the middle of a match, which he wins, and answers are lost when it is back.
    Ann->Press<MainPanel>(&Views::Home::Play);
    WaitForScreen(PanelType::RoundEntry);
    StartMatch(1);
    Server.Order({Fault::Kind::Status, "", 503, "", true});
    Server.CutHubLines();
    Win();
    Server.Visit([&](OrdovaServer::Visit &visit) { // the first record tells it, and doesn't arrive
        UserData &user = visit.PlayerById(Shown().UserId).User;
        user.ExpiredItemList.push_back({.ItemData = user.UserItems.front().ItemData});
    });
    Server.Do([](OrdovaServer::Server &server) { server.Faults.End(); });
    Server.Order({Fault::Kind::NoAnswer, "api/user/getuserdata/"});
    BackToLobby();
    {
        SCOPED_TRACE("a lost line");
        Must(WaitFor([&] { return Round(Shown()) == 2; }, 60), "the next round");
        ExpectAllIsTold();
        EXPECT_EQ(std::ranges::count(Others, NameOf(PanelType::ExpiredItemsPanel)), 1);
    }
    Complaints.clear(); // they tell of the network

    GoHome();
    Ann->Press<MainPanel>(&Views::Home::Play);
    WaitForScreen(PanelType::RoundEntry);
    StartMatch(2);
    LoseByWaiting();
    BackToLobby();
    {
        SCOPED_TRACE("a defeat");
        ExpectAllIsTold();
    }

    Quit();
    Start();
    {
        SCOPED_TRACE("the next start");
        const size_t others = Others.size();
        ExpectAllIsTold();
        EXPECT_EQ(Others.size(), others) << "nothing is told twice";
    }
    EXPECT_THAT(Complaints, testing::IsEmpty());
}
