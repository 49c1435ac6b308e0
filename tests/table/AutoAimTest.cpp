#include "match/rules/IGameRules.h"
#include "table/CueAutoAimer.h"
#include "table/MatchTable.h"
#include "table/V2AimHelper.h"
#include "table/V2MouseOrbiter.h"
using namespace Engine;
using namespace Ordova;

// In a match at one screen the cue turns to the easiest ball by itself, but not for the break.
TEST(AutoAim, TurnsTheCueToTheEasiestBall) {
    struct Case {
        const char *Name;
        Vector2 One, Two; // balls; the cue ball lies at (-10, 0)
        bool IsBreak;
        double Yaw; // NAN: stays
    };
    const Case cases[] = {
        {"a straight shot before a cut", {0, 5}, {5, 4.2}, false, 74.4},
        {"a ball behind another counts not", {0, 0}, {5, 0}, false, 90},
        {"the break", {0, 5}, {5, 4.2}, true, NAN},
    };
    for (const Case &c : cases) {
        MatchTable table(GameType::EightBall, MatchType::Hotseat);
        table.TakeAwayAllBut({"BallWhite", "Ball_1", "Ball_2"});
        table.Place("BallWhite", -10, 0);
        table.Place("Ball_1", c.One.x, c.One.y);
        table.Place("Ball_2", c.Two.x, c.Two.y);
        table.AimAlong(-20);
        table.Match->GameRules->SetBreakShot(c.IsBreak);
        table.Cue().EnableCue();
        table.RunFrames(2);
        EXPECT_NEAR(table.Cue().transform().EulerAngles().y, std::isnan(c.Yaw) ? 340 : c.Yaw, 0.1) << c.Name;
    }
}
