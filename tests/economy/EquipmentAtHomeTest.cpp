#include "economy/InventoryPanel.h"
#include "home/MainPanel.h"
#include "support/GameAtHome.h"
#include <algorithm>
using namespace Ordova;
using namespace OrdovaService;

struct EquipmentAtHome : GameAtHome {};

TEST_F(EquipmentAtHome, TheSilhouetteLightsUpForWhatIsWorn) {
    Server.Visit([&](OrdovaServer::Visit &visit) {
        const auto &wares = visit.TheWorld().Catalogue.Wares;
        const auto glove = std::ranges::find(wares, ItemClassType::Glove,
                                             [](const auto &ware) { return ware.Item.ItemClass; });
        auto &items = visit.PlayerById(User().UserId).User.UserItems;
        items.push_back(OrdovaServer::Owned(glove->Item, visit.Now()));
        items.back().Equipped = true;
    });
    Press<MainPanel>(&Views::Home::Equipment);
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.The<InventoryPanel>().View.LitGlove->Object().Active(); }));
    const Views::Inventory &view = Ann.The<InventoryPanel>().View;
    EXPECT_TRUE(view.LitCueStick->Object().Active());
    EXPECT_FALSE(view.LitWatch->Object().Active());

    ASSERT_TRUE(Ann.WaitFor([&] { return view.Items->Count() > 0; }));
    Ann.Wait(1);
    EXPECT_EQ(view.Items->BarAlpha, 1); // there is more than is seen
    Ann.Wait(7);
    EXPECT_EQ(view.Items->BarAlpha, 0);
}
