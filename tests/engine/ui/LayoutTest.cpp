#include "engine/ui/Button.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Text.h"
#include "support/TestInterface.h"

using namespace Engine;

struct LayoutTest : testing::Test {
    TestLayouts Layouts{"line padx=20 pady=10 gap=5\nfixed w=100 h=50\n"};
    std::unique_ptr<TestInterface> Ui;

    LayoutLibrary::Built Build(const std::string &layout) {
        Layouts.Write("page", layout);
        Ui = std::make_unique<TestInterface>(Layouts.Folder);
        auto built = Ui->Library.Build("page", Ui->Canvas.Object());
        Ui->Interface.Layout();
        return built;
    }
};

TEST_F(LayoutTest, RowsShareRoomAndGiveWay) {
    auto page = Build("screen\n"
                      "  row#Row.line at=top-left w=1000 h=200\n"
                      "    row#Fixed.fixed\n"
                      "    row#One grow\n"
                      "    row#Two grow=2 min=300\n"
                      "  row#Full.line at=top-left y=300 w=400\n"
                      "    text#Long \"a text that has no room at all in this row\"\n"
                      "    row#Stiff w=300 h=20\n");
    // 1000 - 2 * 20 padding - 2 * 5 gaps - 100 = 850 to share
    EXPECT_EQ(page.Named["Fixed"]->Bounds(), (Rect{20, 75, 100, 50}));
    const Rect one = page.Named["One"]->Bounds(), two = page.Named["Two"]->Bounds();
    EXPECT_NEAR(one.Width + two.Width, 850, 1e-6);
    EXPECT_NEAR((two.Width - 300) / one.Width, 2, 1e-6);
    EXPECT_EQ(one.Height, 180);
    EXPECT_EQ(page.Named["Stiff"]->Bounds().Width, 300);
    EXPECT_NEAR(page.Named["Long"]->Bounds().Width, 400 - 2 * 20 - 5 - 300, 1e-6);
}

TEST_F(LayoutTest, SidesHavePaddingsAndSomeWidgetsGrowOnlySoFar) {
    auto page = Build("screen\n"
                      "  col#Side.line at=top-left w=200 h=500 padleft=60 padbottom=0\n"
                      "    stack#Low grow maxh=100\n"
                      "    stack#High grow\n"
                      "  stack#Middle at=fill maxh=600\n"
                      "  scroll#Long at=top-right w=300 maxh=400\n"
                      "    stack h=900\n"
                      "  scroll#Short at=top-right w=300 maxh=400\n"
                      "    stack h=90\n");
    EXPECT_EQ(page.Named["Low"]->Bounds(), (Rect{60, 10, 120, 100}));
    EXPECT_EQ(page.Named["High"]->Bounds(), (Rect{60, 115, 120, 385}));
    EXPECT_EQ(page.Named["Middle"]->Bounds(), (Rect{0, 240, 1920, 600}));
    EXPECT_EQ(page.Named["Long"]->Bounds().Height, 400);
    EXPECT_EQ(page.Named["Short"]->Bounds().Height, 90);
}

TEST_F(LayoutTest, RowsWithColumnsBreakWhereTheirRoomIsHigh) {
    std::string games;
    for (const char *name : {"First", "Second", "Third", "Last"})
        games += std::string("    stack#") + name + " grow\n";
    auto page = Build("screen\n  row at=top-left w=1000 h=500 cols=2 gap=20 align=stretch\n" + games);
    EXPECT_EQ(page.Named["Last"]->Bounds(), (Rect{765, 0, 235, 500}));
    auto high = Build("screen\n  row at=top-left w=1000 h=900 cols=2 gap=20 align=stretch\n" + games);
    EXPECT_EQ(high.Named["Second"]->Bounds(), (Rect{510, 0, 490, 440}));
    EXPECT_EQ(high.Named["Third"]->Bounds(), (Rect{0, 460, 490, 440}));
}

TEST_F(LayoutTest, LooseWidgetsKeepToEdgesAndTheSafeArea) {
    auto page = Build("screen\n"
                      "  row#Corner.fixed at=bottom-right x=10 y=20\n"
                      "  row#Middle.fixed at=center x=30\n"
                      "  row#Shade at=wide-bottom h=40 bleed\n"
                      "  stack at=fill y=40\n"
                      "    row#Long at=center w=100 h=3000\n");
    auto expect = [&](const char *name, Rect bounds) {
        EXPECT_EQ(page.Named[name]->Bounds(), bounds) << name;
    };
    expect("Corner", {1810, 1010, 100, 50});
    expect("Middle", {940, 515, 100, 50});
    expect("Shade", {0, 1040, 1920, 40});
    expect("Long", {910, 0, 100, 1000}); // no longer than its room

    Ui->Screen.SafeInsets = {100, 0, 50, 30}; // left, top, right, bottom
    page.Root.Place.Width = 1919;             // something changed
    Ui->Interface.Layout();
    expect("Corner", {1760, 980, 100, 50});
    expect("Shade", {0, 1040, 1920, 40});
}

TEST_F(LayoutTest, LaysOutOnlyWhatChanged) {
    struct Counting : Widget {
        int Arranged = 0;
        void OnArranged() override { ++Arranged; }
    };
    auto page = Build("screen\n  row#Left at=top-left w=500 h=100\n  row#Right at=top-right w=500 h=100\n");
    auto &left = page.Named["Left"]->Object().Child("Count").Add<Counting>();
    auto &right = page.Named["Right"]->Object().Child("Count").Add<Counting>();
    Ui->Interface.Layout();
    const int leftBefore = left.Arranged, rightBefore = right.Arranged;
    Ui->Interface.Layout();
    EXPECT_EQ(left.Arranged, leftBefore);
    page.Named["Left"]->Place.Height = 120;
    Ui->Interface.Layout();
    EXPECT_EQ(left.Arranged, leftBefore + 1);
    EXPECT_EQ(right.Arranged, rightBefore);
    EXPECT_EQ(left.Bounds().Height, 120);

    // Hidden, moved and destroyed widgets leave no hole.
    auto &row = *page.Named["Right"];
    Widget *boxes[3];
    for (Widget *&box : boxes) {
        box = &row.Object().Child("Box").Add<Widget>();
        box->Place.Width = 50;
    }
    right.Object().SetActive(false);
    boxes[0]->Object().Destroy();
    Ui->RunFrames(1);
    boxes[2]->Object().SetSiblingIndex(0);
    Ui->Interface.Layout();
    EXPECT_EQ(boxes[2]->Bounds().X, 0);
    EXPECT_EQ(boxes[1]->Bounds().X, 50);
}

TEST_F(LayoutTest, LabelsOfAGroupShrinkTogether) {
    auto page = Build("screen\n"
                      "  row at=top-left w=400 fit\n"
                      "    button#Short \"Yes\" grow\n"
                      "    button#Long \"Certainly, whenever you like\" grow\n"
                      "  text#Free \"Yes\" at=bottom\n");
    const auto *shortText = page.Named["Short"]->Object().FindBelow<Text>();
    const auto *longText = page.Named["Long"]->Object().FindBelow<Text>();
    EXPECT_LT(longText->Fit(), 0.9);
    EXPECT_EQ(shortText->Fit(), longText->Fit());
    EXPECT_EQ(dynamic_cast<Text *>(page.Named["Free"])->Fit(), 1);

    DrawList drawn;
    Ui->Interface.Draw(drawn);
    const double button = page.Named["Short"]->Bounds().Width * drawn.Width / Ui->Canvas.Bounds().Width;
    double left = button, right = 0;
    for (const auto &one : drawn.Records)
        if (one.Kind == float(DrawList::Letter) && one.CenterX < button) {
            left = std::min<double>(left, one.CenterX - one.HalfWidth);
            right = std::max<double>(right, one.CenterX + one.HalfWidth);
        }
    EXPECT_NEAR(left, button - right, 2) << "in the button's middle";
}

// A row that changes is measured anew, with all that is in it.
TEST_F(LayoutTest, WhatDidNotChangeIsDrawnAsBefore) {
    auto page = Build("screen\n"
                      "  row#Row at=top-left w=300 gap=20\n"
                      "    text#Long \"Certainly, whenever you like\"\n"
                      "    text \"Broken into a few short lines\" lines=4\n"
                      "    row#Beside w=20 h=10\n");
    const auto draw = [this] {
        DrawList list;
        Ui->Interface.Draw(list);
        return list.Records;
    };
    const auto &text = dynamic_cast<Text &>(*page.Named["Long"]);
    const double fit = text.Fit();
    EXPECT_LT(fit, 0.9);
    const auto before = draw();
    page.Named["Beside"]->Place.Height = 12;
    EXPECT_TRUE(draw() == before);
    EXPECT_EQ(text.Fit(), fit);
    page.Named["Row"]->Place.Width = 1000;
    Ui->Interface.Layout();
    EXPECT_EQ(text.Fit(), 1) << "there is room again";
}

TEST_F(LayoutTest, LooksFollowSurroundingsAndState) {
    Layouts.Write("style",
                  "dark ink=#000000 size=10\ndark:on ink=#FF0000\nbig size=40\nscreen ink=#FFFFFF size=20\n");
    auto page = Build("screen\n  row#Row.dark\n    row\n      text#Text \"x\"\n");
    Widget &text = *page.Named["Text"];
    EXPECT_EQ(text.Style().Ink, Color::Rgb(0));
    page.Named["Row"]->On = true;
    Ui->Interface.Layout();
    EXPECT_EQ(text.Style().Ink, Color::Rgb(0xff0000));
    const double height = text.Bounds().Height;
    page.Named["Row"]->SetLook({"big"});
    Ui->Interface.Layout();
    EXPECT_EQ(text.Style().Size, 40);
    page.Named["Row"]->SetLook({"big"}, false);
    Ui->Interface.Layout();
    EXPECT_EQ(text.Style().Size, 10);
    EXPECT_EQ(text.Bounds().Height, height);
    EXPECT_THROW(text.SetLook({"unheard"}), std::invalid_argument);
}

TEST_F(LayoutTest, PlacesOnScreenFollowTheTransform) {
    auto page = Build(
        "screen\n  row#Box.fixed at=top-left x=100 y=200\n    row#Inner at=top-left x=10 y=0 w=10 h=10\n");
    Widget &box = *page.Named["Box"], &inner = *page.Named["Inner"];
    EXPECT_EQ(inner.ScreenRect(), (Rect{110, 1080 - 210, 10, 10}));
    box.Object().Transform.LocalPosition = {5, 7, 0}; // right and up
    EXPECT_EQ(inner.ScreenRect(), (Rect{115, 1080 - 203, 10, 10}));
    box.Object().Transform.LocalPosition = Vector3(0);
    box.Object().Transform.LocalScale = Vector3(2);
    EXPECT_EQ(inner.ScreenRect(), (Rect{70, 1080 - 195, 20, 20}));
    // A quarter turn about the back axis is clockwise: what was left of the middle is above it.
    box.Object().Transform.LocalScale = Vector3(1);
    box.Object().Transform.LocalRotation = AngleAxis(90, {0, 0, -1});
    const Vector2 above = box.ToScreen({0, 25});
    EXPECT_NEAR(above.x, 150, 1e-9);
    EXPECT_NEAR(above.y, 1080 - 225 + 50, 1e-9);
    const Vector2 back = box.ToInside(above);
    EXPECT_NEAR(back.x, 0, 1e-9);
    EXPECT_NEAR(back.y, 25, 1e-9);
}

TEST_F(LayoutTest, ScreensThatOpenLaterAreThoseOfTheStart) {
    Layouts.Write("late", "screen\n  row#Old\n");
    Build("screen\n");
    Layouts.Write("late", "screen\n  row#New\n"); // another version was fetched
    EXPECT_TRUE(Ui->Library.Build("late", Ui->Canvas.Object()).Named.contains("Old"));
}
