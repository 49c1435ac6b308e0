/*
 * Goes through the screens at home with a pad's buttons and checks which control is selected, by
 * the name of its object. Open brings a screen up, Push gives the game a press and a release, and
 * Selected tells where the selection has gone. On most screens a first push of Down is what
 * selects something. Lists fill, scroll and change over several frames, so the tests wait between
 * a push and the next look.
 */
#include "challenges/ChallangeStepsPanel.h"
#include "economy/CueInspectPanel.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "home/MainPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/TipsManager.h"
#include "season/HiLoPanel.h"
#include "social/AddFriendPanel.h"
#include "social/MailboxPanel.h"
#include "support/GameAtHome.h"

using namespace Ordova;
using Engine::PadButton;

// Somebody who has nothing but a pad.
struct PadAtHome : GameAtHome {
    // Press and release each get a frame of their own, so that the game sees the button down
    // before it sees it up.
    void Push(PadButton button) {
        for (const bool down : {true, false}) {
            Game.World().Get<Engine::Input>().ReportButton(button, down);
            Ann.Wait(1 / 60.);
        }
    }
    // Gives "nothing" instead of failing, so a comparison shows in its message that no control was
    // selected.
    std::string Selected() {
        const Engine::Selectable *control = Game.World().Get<Engine::Interface>().Selected();
        return control ? control->Object().Name : "nothing";
    }
    // Returns only after the screen has become active. A caller who needs more than the base class
    // casts the result.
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
        // Null in AfterR1 means that R1 isn't tried on that screen. Names may repeat: the
        // inventory has an "inventoryItem" first on both pages.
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
        {Profile, "trophy", "figure"},
        {MailboxPanel, "Ok", "View"},
        {HiLo, "hiLoPacket"},
    };
    for (const auto &[type, first, afterR1] : cases) {
        Open(type);
        Push(PadButton::Down);
        EXPECT_EQ(Selected(), first) << NameOf(type);
        if (afterR1) {
            // R1 turns to the next page, where Down has to begin anew: in the settings it goes
            // from "Camera" to "MasterSound".
            Push(PadButton::R1);
            Ann.Wait(0.5);
            Push(PadButton::Down);
            EXPECT_EQ(Selected(), afterR1) << NameOf(type);
        }
        // One push must lead home from each of these screens. The next case also relies on
        // starting there.
        Push(PadButton::B);
        EXPECT_TRUE(Ann.WaitFor([&] { return Ann.The<LobbyManager>().CurrentPanel()->PanelType == Main; }))
            << NameOf(type);
        Ann.Wait(0.5);
    }
}

TEST_F(PadAtHome, ControlsShowTheirButtonsUntilSomethingIsTouched) {
    // The sign has to exist, be active and have a picture; an active sign without one would be an
    // empty spot.
    const auto isShown = [this] {
        const auto *sign = Ann.The<MainPanel>().View.Settings->Object().FindObject("Hotkey");
        return sign && sign->Active() && sign->Find<Engine::Image>()->Picture;
    };
    EXPECT_FALSE(isShown());
    Push(PadButton::Right);
    EXPECT_TRUE(isShown());
    // A touch near the corner will do; it needn't hit a control for the signs to go.
    Ann.Tap({5, 5});
    EXPECT_FALSE(isShown());
}

TEST_F(PadAtHome, ATipClosesAsSoonAsAnotherCardIsSelected) {
    Open(PanelType::Minigames);
    Push(PadButton::Down);
    // X opens the tip of the selected card, so Down has to select one first.
    Push(PadButton::X);
    const TipsManager &tip = *Game.World().FindComponent<TipsManager>();
    EXPECT_TRUE(tip.IsOpen());
    Push(PadButton::Right);
    EXPECT_EQ(Selected(), "LuckySpin");
    EXPECT_FALSE(tip.IsOpen());
}

TEST_F(PadAtHome, AGiftCanBeThrownAway) {
    Open(PanelType::MailboxPanel);
    Push(PadButton::Down);
    ASSERT_EQ(Selected(), "Ok"); // to claim it
    Push(PadButton::Y);
    // The mailbox holds a single letter, so throwing it away has to bring up the words for an
    // empty one.
    EXPECT_TRUE(Ann.The<MailboxPanel>().View.Nothing->Object().Active());
}

TEST_F(PadAtHome, NobodyGetsCaughtInATextField) {
    Open(PanelType::AddFriendPanel);
    auto &interface = Game.World().Get<Engine::Interface>();
    Push(PadButton::Down);
    Push(PadButton::A);
    ASSERT_TRUE(interface.Typing());
    // While he types, B only ends the typing. The screen stays open, and the check after it would
    // fail if the same push also went back.
    Push(PadButton::B);
    EXPECT_FALSE(interface.Typing());
    EXPECT_TRUE(Ann.The<AddFriendPanel>().IsActive);
    // The selection must still move afterwards; a field that kept the pad's buttons to itself
    // would hold it here.
    const std::string before = Selected();
    Push(PadButton::Down);
    EXPECT_NE(Selected(), before);
}

TEST_F(PadAtHome, SelectingABetChoosesItAndThePadPlaysIt) {
    constexpr int enough = 50000;
    Open(PanelType::HiLo);
    // The chips are set at the server and in the game, so that both agree that the bet can be
    // paid.
    Server.Visit([this](OrdovaServer::Visit &visit) { visit.PlayerById(User().UserId).User.Chips = enough; });
    Ann.The<WebApiConnection>().UpdateUserCurrency(enough, 0);
    const auto chosen = [this] { return Game.World().Get<Engine::Interface>().Selected()->On; };
    EXPECT_EQ(Selected(), "hiLoPacket");
    // Moving to a bet is enough to choose it: the control is on without a push of A, which is left
    // free to start the game.
    Push(PadButton::Left);
    EXPECT_EQ(Selected(), "hiLoPacket");
    EXPECT_TRUE(chosen());
    Push(PadButton::A);
    EXPECT_TRUE(Ann.WaitFor([this] { return Ann.CanPress(*Ann.The<HiLoPanel>().View.Higher); }));
    EXPECT_EQ(Selected(), "Higher");
}

TEST_F(PadAtHome, SelectingAGameChoosesItForADuel) {
    Open(PanelType::DuelChooseGameMode);
    EXPECT_EQ(Selected(), "Ok");
    // Leaves "Ok" for the row of games. From there each move has to switch on the game that it
    // selects.
    Push(PadButton::Up);
    for (const PadButton way : {PadButton::Left, PadButton::Right}) {
        Push(way);
        EXPECT_TRUE(Game.World().Get<Engine::Interface>().Selected()->On) << Selected();
    }
}

TEST_F(PadAtHome, AGiftIsThrownAwayWithTheButtonThatDeletesLetters) {
    Open(PanelType::MailboxPanel);
    const auto count = [this] { return Ann.The<MailboxPanel>().View.Letters->Count(); };
    ASSERT_EQ(count(), 1);
    // Comes before anything is selected and must leave the letter alone; only after Down does the
    // same button delete it.
    Push(PadButton::Y);
    EXPECT_EQ(count(), 1) << "none is selected";
    Push(PadButton::Down);
    Push(PadButton::Y);
    EXPECT_EQ(count(), 0);
}

TEST_F(PadAtHome, ThePlayersFaceLeadsBackToHisStep) {
    auto &lobby = Ann.The<LobbyManager>();
    lobby.Open(&ChallangeStepsPanel::SetChallenge, OrdovaService::ChallengeItemType::Carom);
    const auto &panel = *lobby.Find<ChallangeStepsPanel>();
    ASSERT_TRUE(Ann.WaitFor([&panel] { return panel.IsActive; }));
    const auto &view = panel.View;
    // Scrolls to the last step, so that his own step leaves the view and the marker at the left
    // can be pressed.
    view.Steps->ScrollTo(view.Steps->Count() - 1, 1, 1);
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.CanPress(*view.LeftMarker); }));
    // Selected directly, as the test is about what A does there and not about the way to it.
    Game.World().Get<Engine::Interface>().Select(view.LeftMarker.Get());
    Push(PadButton::A);
    Ann.Wait(1);
    ASSERT_EQ(Selected(), "Step");
    // The selected control lies inside a row, so its parent is what the list knows. He stands at
    // the first step, index 0.
    EXPECT_EQ(view.Steps->IndexOf(*Game.World().Get<Engine::Interface>().Selected()->Parent()), 0);
}

TEST_F(PadAtHome, LeftAndRightGoFromStepToStep) {
    auto &lobby = Ann.The<LobbyManager>();
    lobby.Open(&ChallangeStepsPanel::SetChallenge, OrdovaService::ChallengeItemType::Carom);
    const auto &panel = *lobby.Find<ChallangeStepsPanel>();
    ASSERT_TRUE(Ann.WaitFor([&panel] { return panel.IsActive; }));
    Ann.Wait(0.5);
    const Engine::ListView &steps = *panel.View.Steps;
    const auto selected = [&] {
        return steps.IndexOf(*Game.World().Get<Engine::Interface>().Selected()->Parent());
    };
    Push(PadButton::Down);
    ASSERT_EQ(selected(), 0);
    // With four steps this checks 1, 2, 3, and the way back 2, 1, 0. A push that skipped or
    // repeated a step would show at once.
    for (int step = 1; step < steps.Count(); ++step) {
        Push(PadButton::Right);
        EXPECT_EQ(selected(), step);
        Ann.Wait(0.3); // it scrolls there
    }
    for (int step = steps.Count() - 2; step >= 0; --step) {
        Push(PadButton::Left);
        EXPECT_EQ(selected(), step);
        Ann.Wait(0.3);
    }
}

TEST_F(PadAtHome, TheCueViewerSaysWhichStickTurnsTheCue) {
    // The cast is to a reference, so another kind of panel would throw instead of giving null.
    const auto &view = dynamic_cast<CueInspectPanel &>(Open(PanelType::CueInspectPanel)).View;
    const auto isShown = [&] { return view.TurnSign->Object().Active() && view.TurnSign->Picture; };
    EXPECT_FALSE(isShown());
    // The signs appear with the first push, since until then nothing has shown that he uses a pad.
    Push(PadButton::Down);
    EXPECT_TRUE(isShown());
    EXPECT_TRUE(view.CloserSign->Picture && view.FartherSign->Picture);
}
