#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListView.h"
#include "engine/ui/TextField.h"
#include "foundation/HotkeyImage.h"
#include "foundation/ui/VantikInputManager.h"
#include "foundation/ui/VantikPanel.h"
#include "support/TestInterface.h"
#include <gmock/gmock.h>
using namespace Ordova;
using Engine::PadButton;
using testing::ElementsAre;
using enum GamePadActionType;

namespace {
struct GamePadTest : testing::Test {
    TestLayouts Layouts;
    TestInterface World{Layouts.Folder};
    VantikInputManager *Manager = nullptr;
    std::vector<std::string> Ran;

    GamePadTest() {
        CrossPlatformInput::Connect(World);
        VantikInputManager::ResetInputActions();
        Manager = &World.Root().Child("input").Add<VantikInputManager>();
    }
    GamePadAdapter &Adapter(Engine::SceneObject &object, const std::string &name) {
        auto &adapter = object.Add<GamePadAdapter>();
        adapter.Initialize();
        for (auto type : {Submit, Cancel, L1, DPadUp, R_X0})
            adapter.AddGamepadAction(type, [=, this] { Ran.push_back(name + std::to_string(int(type))); });
        return adapter;
    }
    VantikPanel &Panel(const std::string &name) {
        return World.Canvas.Object().Child(name).Add<VantikPanel>();
    }
    std::vector<std::string> Press(std::vector<PadButton> buttons) {
        Ran.clear();
        for (bool down : {true, false}) {
            for (auto button : buttons) World.Input.ReportButton(button, down);
            World.RunFrames(1);
        }
        return Ran;
    }
};
} // namespace

TEST_F(GamePadTest, TheNewestPanelGetsOneButtonAFrame) {
    auto &first = Panel("first"), &second = Panel("second");
    auto &adapter = Adapter(first.Object(), "first");
    Adapter(second.Object(), "second");
    EXPECT_THAT(Press({PadButton::A}), ElementsAre()) << "no panel is visible";
    first.VisibilityChanged(true);
    EXPECT_THAT(Press({PadButton::Up, PadButton::A}), ElementsAre("first0"));
    second.VisibilityChanged(true);
    EXPECT_THAT(Press({PadButton::L1}), ElementsAre("second4"));
    EXPECT_THAT(Press({PadButton::R1}), ElementsAre()) << "it has no action for this";

    adapter.Initialize(); // again, as screens do: no old actions, and it still listens once
    adapter.AddGamepadAction(Submit, [&] { Ran.push_back("new"); });
    first.VisibilityChanged(true);
    EXPECT_THAT(Press({PadButton::A}), ElementsAre("new"));
    EXPECT_THAT(Press({PadButton::L1}), ElementsAre());
    first.VisibilityChanged(false);
    EXPECT_THAT(Press({PadButton::A}), ElementsAre());
}

TEST_F(GamePadTest, ASelectedControlTakesOverUntilTheFingerLifts) {
    auto &panel = Panel("panel");
    Adapter(panel.Object(), "panel");
    auto &button = World.Canvas.Object().Child("button").Add<Engine::Button>();
    Adapter(button.Object(), "button").AddOnSelectAction([&] { Ran.push_back("selected"); });
    panel.VisibilityChanged(true);
    World.Interface.Select(&button);
    EXPECT_THAT(Ran, ElementsAre("selected"));
    EXPECT_THAT(Press({PadButton::L1}), ElementsAre("button4"));
    World.Tap(World.Pixel(5, 5));
    EXPECT_EQ(World.Interface.Selected(), nullptr);
    EXPECT_THAT(Press({PadButton::L1}), ElementsAre());
}

TEST_F(GamePadTest, ALayoutSaysWhichButtonPressesAControl) {
    Layouts.Write("letter", "row\n  button#Read\n  button#Delete key=option\n");
    Layouts.Write("screen", "screen\n"
                            "  col at=top-left\n"
                            "    button#Help key=menu w=90 h=90\n"
                            "    button#Cards key=info w=90 h=90\n"
                            "    row\n"
                            "      button#Game w=90 h=90\n"
                            "      button#Tip key=info w=90 h=90\n"
                            "    list#Letters row=90 w=400 h=400\n"
                            "  stack#Dark.solid at=fill off\n");
    const auto build = [this](const char *layout, Engine::SceneObject &parent) {
        const auto built = World.Library.Build(layout, parent, true);
        for (const auto &[name, widget] : built.Named)
            if (auto *button = dynamic_cast<Engine::Button *>(widget))
                button->Clicked.Add([this, name] { Ran.push_back(name); });
        return built;
    };
    const auto screen = build("screen", World.Canvas.Object());
    auto *letters = screen.Get<Engine::ListView>("Letters");
    Engine::Button *read = nullptr;
    letters->MakeRow = [&](Engine::SceneObject &parent) {
        const auto row = build("letter", parent);
        read = row.Get<Engine::Button>("Read");
        return &row.Root;
    };
    letters->SetCount(1);
    World.Interface.Layout();

    EXPECT_THAT(Press({PadButton::Menu}), ElementsAre("Help"));
    EXPECT_THAT(Press({PadButton::X}), ElementsAre()) << "there are two";
    World.Interface.Select(screen.Get<Engine::Button>("Game"));
    EXPECT_THAT(Press({PadButton::X}), ElementsAre("Tip")) << "it is nearer to the game";
    EXPECT_THAT(Press({PadButton::Menu}), ElementsAre("Help"));
    EXPECT_THAT(Press({PadButton::Y}), ElementsAre()) << "the only letter isn't selected";
    World.Interface.Select(read);
    EXPECT_THAT(Press({PadButton::Y}), ElementsAre("Delete"));

    auto &panel = Panel("panel");
    auto &adapter = Adapter(panel.Object(), "panel");
    panel.VisibilityChanged(true);
    EXPECT_THAT(Press({PadButton::Menu}), ElementsAre("Help"));
    adapter.AddGamepadAction(Menu, [this] { Ran.push_back("its own"); });
    EXPECT_THAT(Press({PadButton::Menu}), ElementsAre("its own"));
    adapter.RemoveGamepadAction(Menu);
    screen.Get<Engine::Button>("Help")->Interactable = false;
    EXPECT_THAT(Press({PadButton::Menu}), ElementsAre());
    screen.Get<Engine::Button>("Help")->Interactable = true;
    World.Interface.Select(nullptr);
    screen.Get<Engine::Widget>("Dark")->Object().SetActive(true);
    EXPECT_THAT(Press({PadButton::Menu}), ElementsAre()) << "a finger wouldn't reach it either";
}

TEST_F(GamePadTest, BackGoesToTheLobbyFirst) {
    auto &panel = Panel("panel");
    Adapter(panel.Object(), "panel");
    panel.VisibilityChanged(true);
    World.Press(Engine::Key::Escape);
    EXPECT_THAT(Ran, ElementsAre("panel1"));
    bool taken = true;
    Manager->OnBack = [&] { return taken; };
    EXPECT_THAT(Press({PadButton::B}), ElementsAre());
    taken = false;
    EXPECT_THAT(Press({PadButton::B}), ElementsAre("panel1"));
}

TEST_F(GamePadTest, BackFirstEndsTheWriting) {
    auto &panel = Panel("panel");
    Adapter(panel.Object(), "panel");
    panel.VisibilityChanged(true);
    auto &field = World.Canvas.Object().Child("name").Add<Engine::TextField>();
    const std::function<void()> backs[] = {[this] { World.Press(Engine::Key::Escape); },
                                           [this] { Press({PadButton::B}); }};
    for (const auto &back : backs) {
        Ran.clear();
        field.SetFocus(true);
        World.RunFrames(1);
        back();
        EXPECT_FALSE(field.HasFocus());
        EXPECT_THAT(Ran, ElementsAre());
        back();
        EXPECT_THAT(Ran, ElementsAre("panel1"));
    }
}

TEST_F(GamePadTest, AHeldStickRepeats) {
    auto &panel = Panel("panel");
    Adapter(panel.Object(), "panel");
    panel.VisibilityChanged(true);
    World.Input.ReportAxis(Engine::PadAxis::RightX, -0.97);
    World.RunFrames(2);
    EXPECT_THAT(Ran, ElementsAre());
    World.Input.ReportAxis(Engine::PadAxis::RightX, -0.98);
    World.RunFrames(2);
    EXPECT_THAT(Ran, ElementsAre("panel14", "panel14"));
}

TEST_F(GamePadTest, AMouseIsHeardWhenItFindsAControl) {
    auto &button = World.Canvas.Object().Child("button").Add<Engine::Button>();
    button.Place.Width = button.Place.Height = 300;
    button.Place.Across = button.Place.Down = Engine::Align::Start;
    int sounds = 0;
    Manager->PlayMouseOver = [&sounds] { ++sounds; };
    const auto hover = [&](Engine::Vector2 at) {
        World.Input.ReportPointer(at);
        World.RunFrames(1);
        return std::exchange(sounds, 0);
    };
    EXPECT_EQ(hover(World.Pixel(50, 50)), 1);
    EXPECT_EQ(hover(World.Pixel(60, 50)), 0);
    EXPECT_EQ(hover(World.Pixel(900, 900)), 0);
    button.Object().Tag = "NoPointerEnterSound";
    EXPECT_EQ(hover(World.Pixel(50, 50)), 0);
    button.Object().Tag = "";
    CrossPlatformInput::SetGameplayInput(false); // as in a menu
    World.Tap(World.Pixel(50, 50));
    EXPECT_EQ(sounds, 0) << "a finger has its own sound";
    EXPECT_EQ(hover(World.Pixel(55, 50)), 0) << "the mouse never left it";
    hover(World.Pixel(900, 900));
    EXPECT_EQ(hover(World.Pixel(55, 50)), 1);
}

TEST_F(GamePadTest, AControlShowsItsButtonWhileItCanBeUsed) {
    const auto sign = std::make_shared<Engine::Picture>();
    CrossPlatformInput::UpdateHotkeySprites({{"Submit", sign}, {"Unknown", nullptr}});
    auto &button = World.Canvas.Object().Child("button").Add<Engine::Button>();
    auto &image = button.Object().Child("hotkey").Add<Engine::Image>();
    auto &hotkey = image.Object().Add<HotkeyImage>([&](HotkeyImage &h) {
        h.Hotkey = HotKey::Submit;
        h.Selectable = button;
    });
    EXPECT_FALSE(image.Object().Active());
    hotkey.ShowHotkey();
    EXPECT_TRUE(image.Object().Active());
    EXPECT_EQ(image.Picture, sign);
    button.Interactable = false;
    hotkey.ShowHotkey();
    EXPECT_FALSE(image.Object().Active());
    EXPECT_EQ(CrossPlatformInput::GetButtonSprite(HotKey::Menu), nullptr);
}
