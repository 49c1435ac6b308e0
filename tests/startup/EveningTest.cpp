#include "economy/CueInspectPanel.h"
#include "economy/InventoryItemScrollAdapter.h"
#include "economy/InventoryPanel.h"
#include "economy/OpenChestPanel.h"
#include "economy/PaymentPanel.h"
#include "economy/PurchasePanel.h"
#include "match_ui/purchases/DetailedItemInfo.h"
#include "match_ui/purchases/IngamePaymentPanel.h"
#include "match_ui/purchases/RechargePopupPanel.h"
#include "economy/store/StoreCard.h"
#include "lobby/RewardPopupPanel.h"
#include "match_ui/IngameMessageBox.h"
#include "startup/RankedRoad.h"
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
    void Pay(bool pays) { // at the store, which takes no money
        auto &store = Ann->The<StoreCard>();
        Must(WaitFor([&] { return store.Card(); }), "the store");
        Ann->Tap(pays ? *store.Card()->Pay : *store.Card()->Cancel);
    }
};
} // namespace

TEST_F(Evening, WhatIsEarnedBuysACueThatIsFeltAndLasts) {
    Start();
    EnterArena();
    StartMatch(0);
    const int power = Ann->Match().GamePlayerManager->ThisPlayer()->PlayerItemStatData.Power;
    Win();
    BackToLobby();
    CloseNews();
    WaitForScreen(PanelType::RoundEntry);
    Lobby().Back();
    WaitForScreen(PanelType::Main);
    ASSERT_EQ(Shown().Chips, 1200);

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
    WaitForScreen(PanelType::PurchasePanel);
    Ann->Press<PurchasePanel>(&Views::Purchase::Second); // for gold, which is short
    WaitForScreen(PanelType::BuyGoldPanel);
    Ann->Tap(*Ann->The<PaymentPanel>().View.Packages->Object().Children()[0]->Find<Engine::Widget>());
    Pay(true);
    WaitForScreen(PanelType::RewardPopup);
    EXPECT_EQ(Shown().Gold, gold - 1 + 100);
    Ann->Press<RewardPopupPanel>(&Views::Received::Continue);
    WaitForScreen(PanelType::Inventory); // where he was
    TapOn(Card("WoodenChest"), "Pay");
    WaitForScreen(PanelType::PurchasePanel);
    Ann->Press<PurchasePanel>(&Views::Purchase::Second);
    Ann->Wait(1);
    Ann->Press<PurchasePanel>(&Views::Purchase::First);
    WaitForScreen(PanelType::RewardPopup);
    Ann->Press<RewardPopupPanel>(&Views::Received::Continue);
    WaitForScreen(PanelType::Inventory);
    TapOn(Card("WoodenChest"), "Pay");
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
