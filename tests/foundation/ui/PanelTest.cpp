#include "engine/ui/Button.h"
#include "foundation/Localization.h"
#include "foundation/ui/GuiPanel.h"
#include "foundation/ui/VantikPanel.h"
#include "support/TestInterface.h"
#include <gmock/gmock.h>

using namespace Ordova;
using namespace Engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {
using Notes = std::vector<std::string>;

struct Owner : PanelOwner {
    Notes Heard;
    Place Where = Place::Lobby;
    Place PanelPlace() const override { return Where; }
    void Close(VantikPanel &) override { Heard.push_back("close"); }
    void PlaySound(SoundType sound, bool) override { Heard.push_back("sound " + std::to_string(int(sound))); }
    void SendEvent(const std::string &category, const std::string &action, const std::string &,
                   int64_t) override {
        Heard.push_back(category + " " + action);
    }
};
struct Panel : VantikPanel {
    Notes Heard;
    void OnShownForFirstTime() override { Heard.push_back("first"); }
    void SetLocalizations() override { Heard.push_back("texts"); }
    using VantikPanel::OnShown;
};

struct PanelTest : testing::Test {
    TestLayouts Layouts;
    TestInterface Ui{Layouts.Folder};
    Owner &Shell = Ui.Root().Child("Owner").Add<Owner>();
    SceneObject &Object = Ui.Canvas.Object().Child("Panel", false);
    Widget &Root = Object.Add<Widget>();

    template <class T>
    void Note(T &log, Event<> &event, const char *what) {
        event.Add([&log, what] { log.push_back(what); });
    }
};
} // namespace

TEST_F(PanelTest, InitialisersDifferInTheirTexts) {
    auto &panel = Object.Add<Panel>();
    const struct {
        PanelOwner::Place Where;
        Notes AtOnce, AtChange;
    } cases[] = {{PanelOwner::Place::Lobby, {"texts"}, {"texts"}},
                 {PanelOwner::Place::Match, {}, {"texts"}},
                 {PanelOwner::Place::Loading, {}, {}}};
    for (auto &[where, atOnce, atChange] : cases) {
        Shell.Where = where;
        panel.Initialize(Shell, PanelType::SettingsPanel);
        EXPECT_EQ(std::exchange(panel.Heard, {}), atOnce) << int(where);
        Localization::OnLocalizeChanged();
        EXPECT_EQ(std::exchange(panel.Heard, {}), atChange) << int(where);
    }
    panel.Initialize(Shell, PanelType::SettingsPanel);
    Object.Destroy();
    Ui.RunFrames(1);
    Localization::OnLocalizeChanged(); // the panel is gone
}

TEST_F(PanelTest, IsShownAndHiddenInOrder) {
    auto &panel = Object.Add<Panel>();
    panel.Initialize(Shell, PanelType::SettingsPanel);
    panel.Heard.clear();
    PanelAnimationManager &animation = panel.AnimationManager();
    Note(panel.Heard, animation.ShowAnimationStarted, "showing");
    Note(panel.Heard, animation.ShowAnimationCompleted, "shown");
    Note(panel.Heard, animation.HideAnimationStarted, "hiding");
    Note(panel.Heard, animation.HideAnimationCompleted, "hidden");
    panel.ShowPanel();
    EXPECT_THAT(panel.Heard, ElementsAre("first", "showing"));
    EXPECT_TRUE(Object.Active());
    EXPECT_EQ(Root.Alpha, 0);
    Ui.Run(0.5);
    EXPECT_EQ(Root.Alpha, 1);
    EXPECT_TRUE(Root.Interactable);
    panel.HidePanel();
    Ui.Run(0.5);
    EXPECT_FALSE(Root.Interactable);
    panel.ShowPanel();
    EXPECT_THAT(panel.Heard, ElementsAre("first", "showing", "shown", "hiding", "hidden", "showing"));
    EXPECT_THAT(Shell.Heard, ElementsAre("Screen SettingsPanel", "Screen SettingsPanel"));
    panel.OnCloseButtonClicked();
    EXPECT_THAT(Notes(Shell.Heard.end() - 2, Shell.Heard.end()), ElementsAre("sound 1", "close"));
}

// Whoever opens the next screen waits for these two events: they must come in every case.
TEST_F(PanelTest, BothEndsOfItsAnimationAlwaysArrive) {
    const struct {
        const char *Name;
        std::function<void(Panel &)> Meanwhile;
        Notes Order;
    } cases[] = {
        {"nothing", [](Panel &) {}, {"shown"}},
        {"deactivated", [](Panel &p) { p.Object().SetActive(false); }, {"shown"}},
        {"a parent deactivated", [](Panel &p) { p.Object().Parent()->SetActive(false); }, {"shown"}},
        {"disabled", [](Panel &p) { p.AnimationManager().SetEnabled(false); }, {"shown"}},
        {"paused", [](Panel &p) { p.World().TimeScale = 0; }, {"shown"}},
        {"hidden at once", [](Panel &p) { p.HidePanel(); }, {"shown", "hidden"}},
        {"shown again", [](Panel &p) { p.ShowPanel(); }, {"shown", "shown"}},
    };
    for (auto &[name, meanwhile, order] : cases) {
        SceneObject &parent = Ui.Canvas.Object().Child("Parent"), &object = parent.Child("Panel", false);
        object.Add<Widget>();
        auto &panel = object.Add<Panel>();
        panel.Initialize(Shell, PanelType::Main);
        Notes log;
        Note(log, panel.AnimationManager().ShowAnimationCompleted, "shown");
        Note(log, panel.AnimationManager().HideAnimationCompleted, "hidden");
        panel.ShowPanel();
        Ui.Run(0.1);
        meanwhile(panel);
        Ui.Run(1);
        EXPECT_EQ(log, order) << name;
        Ui.TimeScale = 1;
    }
}

TEST_F(PanelTest, FocusSelectsOnlyWhereAPadNeedsIt) {
    auto &panel = Object.Add<Panel>();
    Object.SetActive(true);
    auto &one = Object.Child("One").Add<Button>(), &two = Object.Child("Two").Add<Button>();
    panel.Initialize(Shell, PanelType::Main);
    panel.DefaultHighlightedButton = one;
    panel.OnShown(false);
    EXPECT_EQ(Ui.Interface.Selected(), nullptr);
    EXPECT_TRUE(panel.IsActive);
    panel.PanelType = PanelType::DuelChooseGameMode;
    panel.LastHighlightedButton = two;
    panel.Focus();
    EXPECT_EQ(Ui.Interface.Selected(), &two);
    panel.OnHide(); // forgets what was selected
    panel.Focus();
    EXPECT_EQ(Ui.Interface.Selected(), &one);
}

// ---- overlays of a match ----
TEST_F(PanelTest, OverlaysEndAsTheLastRequestAsked) {
    struct Overlay : GuiPanel {
        int Firsts = 0;
        bool IsBrief = false;
        void OnPanelShownForFirstTime() override { ++Firsts; }
        void ShowHideAnimation_ShowAnimationCompleted() override {
            if (IsBrief) HidePanel();
        }
    };
    auto &open = Ui.Root().Child("List").Add<GuiPanelList>();
    auto &overlay = Object.Add<Overlay>();
    overlay.Initialize(open);
    auto state = [&] {
        EXPECT_EQ(overlay.IsVisible, Object.Active());
        EXPECT_EQ(Root.Alpha, Object.Active() ? 1 : 0);
        EXPECT_TRUE(Ui.Canvas.ReceivesTouches);
        return std::pair(Object.Active(), int(open.OpenPanels.size()));
    };
    using State = std::pair<bool, int>;
    overlay.ShowPanel();
    EXPECT_FALSE(Ui.Canvas.ReceivesTouches);
    EXPECT_TRUE(open.GoBackInPanelList()); // it still moves: back does nothing
    Ui.Run(0.1);
    overlay.ShowPanel(); // twice: listed once
    Ui.Run(0.3);
    EXPECT_EQ(state(), State(true, 1));
    overlay.HidePanel();
    Ui.Run(0.1);
    overlay.ShowPanel();
    Ui.Run(0.4);
    EXPECT_EQ(state(), State(true, 1));
    overlay.HidePanel();
    overlay.ShowPanel();
    overlay.HidePanel();
    Ui.Run(0.4);
    EXPECT_EQ(state(), State(false, 0));
    EXPECT_EQ(overlay.Firsts, 1);
    EXPECT_FALSE(open.GoBackInPanelList());

    overlay.ShowPanel(false); // the canvas keeps its touches
    EXPECT_TRUE(Ui.Canvas.ReceivesTouches);
    Ui.Run(0.3);
    EXPECT_TRUE(open.GoBackInPanelList());
    Ui.Run(0.4);
    EXPECT_EQ(state(), State(false, 0));

    overlay.IsBrief = true; // goes as soon as it is there: no touches until the end
    overlay.ShowPanel();
    Ui.Run(0.4);
    EXPECT_FALSE(Ui.Canvas.ReceivesTouches);
    Ui.Run(0.3);
    EXPECT_EQ(state(), State(false, 0));

    overlay.ShowPanel();
    Object.Destroy(); // in the middle: touches come back
    Ui.RunFrames(2);
    EXPECT_TRUE(Ui.Canvas.ReceivesTouches);
}

TEST_F(PanelTest, KeysBeginInTheNewestOverlay) {
    auto &open = Ui.Root().Child("List").Add<GuiPanelList>();
    std::vector<Button *> buttons;
    std::vector<GuiPanel *> overlays;
    for (const char *name : {"menu", "question"}) {
        SceneObject &object = Ui.Canvas.Object().Child(name, false);
        object.Add<Widget>();
        for (const char *choice : {"yes", "no"}) buttons.push_back(&object.Child(choice).Add<Button>());
        overlays.push_back(&object.Add<GuiPanel>());
        overlays.back()->Initialize(open);
        overlays.back()->DefaultHighlightedButton = buttons.back();
        overlays.back()->ShowPanel(false);
        Ui.Run(0.3);
        const bool usesKeys = overlays.size() > 1; // until then nothing shows where they are
        EXPECT_EQ(Ui.Interface.Selected(), usesKeys ? buttons.back() : nullptr);
        if (!usesKeys) Ui.Press(Key::Down);
        EXPECT_EQ(Ui.Interface.Selected(), buttons.back());
    }
    overlays[1]->HidePanel();
    EXPECT_EQ(Ui.Interface.Selected(), buttons[1]);
}

// Screens do real work in these hooks: bind cards, give pictures back, stop countdowns.
TEST_F(PanelTest, ActiveHooksFollowTheWholeHierarchy) {
    struct Card : VantikBehaviour {
        Notes *Heard;
        void OnEnable() override { Heard->push_back("on"); }
        void OnDisable() override { Heard->push_back("off"); }
    };
    Notes log;
    auto &panel = Object.Add<Panel>();
    Object.Child("Row").Child("Card").Add<Card>([&](Card &card) { card.Heard = &log; });
    panel.Initialize(Shell, PanelType::Main);
    EXPECT_THAT(log, IsEmpty());
    panel.ShowPanel();
    EXPECT_THAT(std::exchange(log, {}), ElementsAre("on"));
    Object.SetActive(false); // covered by another screen
    Object.SetActive(true);
    EXPECT_THAT(std::exchange(log, {}), ElementsAre("off", "on"));
    Object.Parent()->SetActive(false);
    Object.SetActive(false);
    EXPECT_THAT(std::exchange(log, {}), ElementsAre("off"));
}
