#include "engine/render/Camera.h"
#include "engine/ui/Text.h"
#include "table/MatchTable.h"
#include "table/SynchronizedRenderObject.h"
#include "table/V2Instantiator.h"
#include "table/V2SnookerBall.h"
using namespace Engine;
using namespace Ordova;

// Pointing at a ball tells its number in nine-ball and its points in snooker.
TEST(BallInfo, ShowsWhileSomethingPointsAtTheBall) {
    for (const auto &[game, ball, text] : {std::tuple(GameType::NineBall, "Ball_9", "9"),
                                           {GameType::Snooker, "BlueBall", "5"},
                                           {GameType::SixRedSnooker, "RedBall_1", "1"}}) {
        MatchTable table(game);
        const auto &label =
            *table.Match->TableInstantiator->SelectedTable->FindChild("BallInfo/Text")->Find<Text>();
        const auto shown = [&] {
            table.RunFrames(1);
            return label.Object().Active() ? label.Shown() : "";
        };
        const auto pixel = [&](const char *name) {
            const auto &drawn = *table.Ball(name).Find<V2Ball>()->RenderedBall;
            return Vector2(table.Cameras().GetCurrentCamera()->WorldToScreen(drawn.transform().Position()));
        };
        const Vector2 at = pixel(ball), cloth(table.Screen.Width() / 2., table.Screen.Height() * 0.3);
        EXPECT_EQ(shown(), "");
        table.Input.ReportPointer(at); // the mouse
        EXPECT_EQ(shown(), text);
        EXPECT_EQ(shown(), text); // rests there
        table.Input.ReportPointer(pixel("BallWhite"));
        EXPECT_EQ(shown(), "");

        table.Input.ReportTouch(1, TouchPhase::Began, at);
        EXPECT_EQ(shown(), text);
        table.Input.ReportTouch(1, TouchPhase::Ended, at);
        EXPECT_EQ(shown(), "");
        EXPECT_EQ(shown(), "");
        table.Input.ReportTouch(1, TouchPhase::Began, cloth); // aiming: the finger only passes over it
        shown();
        table.Input.ReportTouch(1, TouchPhase::Moved, at);
        EXPECT_EQ(shown(), "");
        table.Input.ReportTouch(1, TouchPhase::Ended, at);

        table.TakeAwayAllBut({}); // they wait below the table
        table.Input.ReportPointer(pixel(ball));
        EXPECT_EQ(shown(), "");
    }
}
