#include "engine/storage/Files.h"
#include "foundation/ui/VantikPanel.h"
#include "match_ui/V2CenterMessage.h"
#include "support/TestInterface.h"
using namespace Ordova;

// Texts stand as they are given; without a language a key reads as itself.
struct CenterMessage : testing::Test {
    TestInterface Ui{Engine::ContentFolder() / "layouts"};
    V2CenterMessage &Strip = Shown(MakePanel<V2CenterMessage>(Ui.Canvas.Object()));

    static V2CenterMessage &Shown(V2CenterMessage &strip) {
        strip.Object().SetActive(true);
        return strip;
    }
    std::string Reads() const { return Strip.View.Strip->Alpha > 0.5 ? Strip.View.Header->Shown() : ""; }
    double SecondsOf(const std::string &header) { // that it can be read from now on
        double seconds = 0;
        for (; Reads() == header; seconds += 1 / 60.) Ui.RunFrames(1);
        return seconds;
    }
};

TEST_F(CenterMessage, EveryMessageCanBeRead) {
    Strip.ShowMessageNoWait({"foul", "", 2, true});
    Strip.ShowMessage({"turn", "", 10});
    Strip.ShowMessage({"place the ball", "", 6});
    Ui.Run(0.2);
    EXPECT_GT(SecondsOf("foul"), 1.5);
    Ui.Run(0.3);
    EXPECT_NEAR(SecondsOf("turn"), 3.6, 0.3); // of its 10 seconds, since another waits
    Ui.Run(0.3);
    EXPECT_GT(SecondsOf("place the ball"), 5);
    Ui.Run(1);
    EXPECT_EQ(Reads(), "");
}

TEST_F(CenterMessage, AQuickPlayerHidesNoFoul) {
    Strip.ShowMessage({"place the ball", "", 6});
    Ui.Run(0.5);
    Strip.HideMessage();
    Ui.Run(0.5);
    EXPECT_EQ(Reads(), "");
    Strip.ShowMessageNoWait({"foul", "", 2, true});
    Ui.Run(0.5);
    Strip.HideMessage();
    EXPECT_GT(SecondsOf("foul"), 1);
    EXPECT_EQ(Reads(), "");
}

TEST_F(CenterMessage, ALongOneStaysUntilItIsRead) {
    const std::string foul(68, 'm');
    Strip.ShowMessageNoWait({foul, "", 2, true});
    Strip.ShowMessage({"turn", "", 2});
    Ui.Run(0.2);
    EXPECT_NEAR(SecondsOf(foul), 3.7, 0.2);
}

TEST_F(CenterMessage, WhatStandsBesideItIsNotSaidTwice) {
    const Engine::SceneObject &header = Strip.View.Header->Object(), &detail = Strip.View.Detail->Object();
    Strip.ShowMessageNoWait({"your turn", "pot a red", 5});
    EXPECT_TRUE(header.Active());
    Strip.SetSaidBeside("your turn");
    EXPECT_FALSE(header.Active());
    EXPECT_TRUE(detail.Active());
    Strip.ShowMessageNoWait({"he fouled", "your turn", 5});
    EXPECT_TRUE(header.Active());
    EXPECT_FALSE(detail.Active());
    Strip.ShowMessageNoWait({"your turn", "", 5}); // else the strip would be empty
    EXPECT_TRUE(header.Active());
}

TEST_F(CenterMessage, APassingOneInterruptsAndTakesNothingAway) {
    Strip.ShowMessageNoWait({"foul", "", 2, true});
    Ui.Run(0.5);
    Strip.ShowPassing({"view 1", "", 4});
    Strip.ShowPassing({"view 2", "", 4});
    Ui.Run(0.2);
    EXPECT_GT(SecondsOf("view 2"), 1);
    Ui.Run(0.3);
    EXPECT_GT(SecondsOf("foul"), 1);
    Ui.Run(0.3);
    EXPECT_EQ(Reads(), "");
}

TEST_F(CenterMessage, AMessageOverAFadingOneGetsItsFullTime) {
    Strip.ShowMessageNoWait({"first", "", 2});
    Ui.Run(1.95);
    Strip.ShowMessageNoWait({"second", "", 2});
    Ui.Run(1.7);
    EXPECT_EQ(Reads(), "second");
}

TEST_F(CenterMessage, NewsOfAnotherTurnDropsWhatWaits) {
    Strip.ShowMessage({"shown", "", 2});
    Strip.ShowMessage({"waits", "", 2});
    Strip.DropWaiting();
    Ui.Run(0.5);
    EXPECT_EQ(Reads(), "shown");
    Ui.Run(2);
    EXPECT_EQ(Reads(), "");
}

TEST_F(CenterMessage, OneWithoutEndGivesWayAtOnce) {
    Strip.ShowMessageNoWait({"loading", "...", -1});
    Ui.Run(30);
    EXPECT_EQ(Reads(), "loading");
    Strip.ShowMessage({"next", "", 2});
    Ui.Run(0.3);
    EXPECT_EQ(Reads(), "next");
}
