#include "match_ui/BesideTable.h"
#include "engine/render/Camera.h"
#include "engine/ui/Bar.h"
#include "engine/ui/Text.h"
#include "foundation/ui/PowerMeter.h"
#include "foundation/ui/SpinBall.h"
#include "match/V2PlayerInfo.h"
#include "match_ui/CaromMatchPanel.h"
#include "match_ui/EnergyInfoPanel.h"
#include "match_ui/IngameHUD.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/TurnIndicator.h"
#include "match_ui/V2CenterMessage.h"
#include "support/MatchWorld.h"
#include "table/TableGeometry.h"
#include "table/V2CameraManager.h"
#include "table/V2SpinController.h"
using namespace Ordova;
using Engine::Rect;
using Engine::Vector3;

static double LeftEndOfTable(V2VantikGameManager &match) { // pixels
    const TableGeometry &shape = TableGeometry::Of(match.TheGameType);
    const Vector3 end = Vector3(shape.Length / 2 + shape.RailWidth, 0, 0) * shape.RenderScale;
    return match.GameCameraManager->TopCamera()->WorldToScreen(-end).x;
}

// What is read beside the table covers neither the table nor any control, and goes back above it on other
// screens.
TEST(BesideTable, HoldsWordsAndSheetsOnALongPhone) {
    MatchWorld world;
    world.Screen.Resize(2400, 1080);
    V2VantikGameManager &match = world.Enter(GameType::Snooker, MatchType::Hotseat);
    auto &ui = *match.IngameUIManager;
    world.Run(2);
    const auto stands = [&](const Engine::Widget &box) {
        world.Interface.Layout(); // as each picture does
        world.RunFrames(1);
        world.Interface.Layout();
        const Rect place = box.ScreenRect(), menu = ui.Hud->View.Menu->ScreenRect(),
                   precise = ui.Hud->View.Precise->ScreenRect();
        EXPECT_GE(place.X, 0);
        EXPECT_LT(place.X + place.Width, LeftEndOfTable(match));
        EXPECT_LT(place.Y + place.Height, menu.Y);
        EXPECT_GT(place.Y, precise.Y + precise.Height);
    };
    const Engine::Widget &strip = *ui.CenterMessage->View.Strip;
    ui.SetInfoMessageNoWait("Player 1 fouled", "The other one may place the cue ball behind the line", 5,
                            true);
    world.Run(0.5);
    stands(strip);
    for (const auto &player : {match.LeftPlayerInfo, match.RightPlayerInfo})
        if (const Engine::Widget *turn = player->Object().Find<TurnIndicator>()->Box()) {
            stands(*turn);
            EXPECT_GT(turn->ScreenRect().Y, strip.ScreenRect().Y + strip.ScreenRect().Height);
        }
    const Rect words = strip.ScreenRect();
    ui.CaromMatchPanel->ShowPanel(); // it stands on the table
    stands(strip);
    EXPECT_EQ(strip.ScreenRect(), words);
    ui.CaromMatchPanel->HidePanel();
    ui.CaromMatchPanel->EnergyInfo->SetupPanel(40, 2, true, [](bool) {});
    world.Run(0.5);
    stands(*ui.CaromMatchPanel->EnergyInfo->View.Strip);

    world.Screen.SafeInsets.x = 70; // a notch
    world.Run(0.5);
    stands(*ui.CaromMatchPanel->EnergyInfo->View.Strip);
    EXPECT_GT(ui.CaromMatchPanel->EnergyInfo->View.Strip->ScreenRect().X, 70 * world.Screen.PixelsPerUnit());

    world.Screen.Resize(1920, 1080);
    world.Run(0.5);
    world.Interface.Layout();
    EXPECT_EQ(strip.Place.Flow, Engine::Flow::Row);
    EXPECT_EQ(strip.Bounds().Height, 64);
}

TEST(BesideTable, WordsThatASheetLeavesNoRoomForStandOverTheTable) {
    MatchWorld world;
    world.Screen.Resize(2400, 1080);
    auto &ui = *world.Enter(GameType::Carom, MatchType::Hotseat).IngameUIManager;
    world.Run(2);
    ui.CaromMatchPanel->EnergyInfo->SetupPanel(40, 0, true, [](bool) {});
    ui.SetFoulMessage("Player 1 fouled", "The other one may place the cue ball behind the line", 9);
    for (int picture = 0; picture < 3; ++picture) {
        world.Run(0.2);
        world.Interface.Layout();
    }
    const Rect words = ui.CenterMessage->View.Strip->ScreenRect();
    EXPECT_GT(words.X, ui.CaromMatchPanel->EnergyInfo->View.Strip->ScreenRect().Right());
    EXPECT_GT(words.X, ui.Hud->View.Precise->ScreenRect().Right());
    EXPECT_LE(words.Bottom(), ui.Board()->Left.Half->ScreenRect().Y); // Y counts from below
}

// Nothing is drawn while the window is minimised, and who watches has no crosshairs.
TEST(BesideTable, WordsCoverNothingInTheFirstPictureOfAMatch) {
    MatchWorld world;
    world.Screen.Resize(2400, 1080);
    V2VantikGameManager &match = world.Enter(GameType::EightBall, MatchType::Hotseat);
    auto &ui = *match.IngameUIManager;
    world.Run(1);
    ui.Hud->View.Precise->Object().SetActive(false);
    ui.SetInfoMessageNoWait("Your opponent breaks", "Good luck!", 5, true);
    for (int picture = 0; picture < 3; ++picture) {
        world.Run(0.2);
        world.Interface.Layout();
    }
    EXPECT_LT(ui.CenterMessage->View.Strip->ScreenRect().Right(), LeftEndOfTable(match));
    EXPECT_EQ(ui.Hud->View.Spin->Alpha, 1);
}

TEST(BesideTable, WordsGiveWayToTheOpenSpinBall) {
    MatchWorld world;
    world.Screen.Resize(2400, 1080);
    auto &ui = *world.Enter(GameType::EightBall, MatchType::Hotseat).IngameUIManager;
    V2SpinController &spin = *ui.SpinController;
    const auto draw = [&world] {
        for (int picture = 0; picture < 3; ++picture) {
            world.Run(0.2);
            world.Interface.Layout();
        }
    };
    const Engine::Widget &strip = *ui.CenterMessage->View.Strip;
    for (const char *words : {"Your turn", "The other one may place the cue ball behind the line"})
        for (const int cue : {0, 10}) { // the better one has the larger ball
            ui.SetFoulMessage("Player 1 fouled", words, 9);
            spin.SetInteraction(true);
            spin.UpdateSpinStat(cue);
            draw();
            const Rect before = strip.ScreenRect();
            spin.Show();
            draw();
            const Rect ball = spin.LargeBall->ScreenRect(), place = strip.ScreenRect();
            EXPECT_TRUE(place.Y > ball.Bottom() || place.X > ball.Right()) << words << cue;
            EXPECT_LE(place.Bottom(), ui.Board()->Left.Half->ScreenRect().Y);
            spin.Hide();
            draw();
            EXPECT_EQ(strip.ScreenRect(), before);
        }
}
