#include "engine/ui/Interface.h"
#include "lobby/LobbyManager.h"
#include "support/GameAtHome.h"

using namespace Ordova;
using Engine::PadButton;

// Somebody who has nothing but a pad.
struct PadAtHome : GameAtHome {
    void Push(PadButton button) {
        for (const bool down : {true, false}) {
            Game.World().Get<Engine::Input>().ReportButton(button, down);
            Ann.Wait(1 / 60.);
        }
    }
    std::string Selected() {
        const Engine::Selectable *control = Game.World().Get<Engine::Interface>().Selected();
        return control ? control->Object().Name : "nothing";
    }
    VantikPanel &Open(PanelType type) {
        auto &lobby = Ann.The<LobbyManager>();
        VantikPanel &screen = *lobby.FindPanel(type);
        screen.ShowSample();
        lobby.GoToPanel(type);
        EXPECT_TRUE(Ann.WaitFor([&screen] { return screen.IsActive; })) << NameOf(type);
        Ann.Wait(0.5); // its lists fill
        return screen;
    }
};

TEST_F(PadAtHome, EachScreenBeginsWithWhatItIsFor) {
    using enum PanelType;
    const struct {
        PanelType Screen;
        const char *First, *AfterR1 = nullptr;
    } cases[] = {
        {Play, "EightBall"},
        {FriendList, "Add"},
        {TournamentEntry, "arena"},
        {RoundEntry, "Play"},
        {ChallangeSteps, "Step"},
        {SettingsPanel, "Camera", "MasterSound"},
        {Inventory, "inventoryItem", "inventoryItem"},
        {Leaderboards, "standing"},
        {HiLo, "hiLoPacket"},
    };
    for (const auto &[type, first, afterR1] : cases) {
        Open(type);
        Push(PadButton::Down);
        EXPECT_EQ(Selected(), first) << NameOf(type);
        if (afterR1) {
            Push(PadButton::R1);
            Ann.Wait(0.5);
            Push(PadButton::Down);
            EXPECT_EQ(Selected(), afterR1) << NameOf(type);
        }
        Push(PadButton::B);
        EXPECT_TRUE(Ann.WaitFor([&] { return Ann.The<LobbyManager>().CurrentPanel()->PanelType == Main; }))
            << NameOf(type);
        Ann.Wait(0.5);
    }
}
