/*
 * Sends a touch through a running match to see who may nominate a free ball. The judge is given
 * the blue as the one candidate, the selection starts, and the touch begins where the top camera
 * shows the blue.
 */
#include "match/SnookerFreeBall.h"
#include "engine/render/Camera.h"
#include "match/rules/SnookerRules.h"
#include "support/MatchWorld.h"
#include "table/V2CameraManager.h"

using namespace Ordova;

// A tap on a ringed ball nominates it, but not while the computer chooses.
TEST(SnookerFreeBall, OnlyThePlayerAtTheTableChooses) {
    for (const bool persons : {true, false}) {
        MatchWorld world;
        auto &match = world.Enter(GameType::Snooker, MatchType::VersusAI);
        world.Run(2);
        if (!persons) match.GamePlayerManager->PassTurn();
        auto &judge = dynamic_cast<SnookerRules &>(*match.GameRules);
        for (const auto &ball : judge.GetBallList())
            if (ball->BallType == OrdovaNetwork::SnookerBallType::Blue) judge.FreeBallSelectables = {ball};
        match.SnookerFreeBall->StartFreeBallSelection();
        world.Run(2); // until the camera looks from above

        const Engine::Vector3 blue = judge.FreeBallSelectables[0]->transform().Position();
        // The ball is drawn at its position times the render scale, so the touch needs the scaled
        // point to land on it.
        const Engine::Vector3 place =
            match.GameCameraManager->TopCamera()->WorldToScreen(blue * match.RenderScaleMultiplier());
        world.Input.ReportTouch(0, Engine::TouchPhase::Began, {place.x, place.y});
        world.Frame(1 / 60.);
        EXPECT_EQ(bool(judge.SelectedTarget), persons);
    }
}
