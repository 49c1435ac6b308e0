#include "protocol/AccountData.h"
#include "support/TestPlayer.h"
using namespace OrdovaServer;
using namespace OrdovaService;

TEST(Tutorial, NewPlayersHaveItAndEachModuleIsDoneOnce) {
    TestServerWorld world;
    TestPlayer player(world, "a secret");
    EXPECT_TRUE(player.Login.IsNewUser);
    EXPECT_FALSE(TestPlayer(world, "a secret").Login.IsNewUser);
    const auto tell = [&](int state, bool skipped = false) {
        return player.Ask(Calls::UpdateTutorialState, {state, skipped});
    };
    EXPECT_EQ(int(player.Data().TutorialState), 252);
    EXPECT_EQ(tell(4).Data.TutorialState, 248);
    EXPECT_EQ(tell(4).Data.TutorialState, 248);
    for (const int wrong : {0, 1, 12, 256, -4})
        EXPECT_EQ(tell(wrong).Status, ResponseCode::NotAllowed) << wrong;
    EXPECT_FALSE(player.Data().IsTutorialSkipped);
    for (const int module : {8, 16, 32, 64}) tell(module, true);
    EXPECT_TRUE(player.Data().IsTutorialSkipped);
    EXPECT_EQ(tell(128).Data.TutorialState, int(TutorialState::Completed));
    EXPECT_EQ(tell(2, true).Data.TutorialState,
              int(TutorialState::Completed)); // there is nothing left to skip

    TestPlayer other(world);
    EXPECT_EQ(other.Ask(Calls::UpdateTutorialState, {2, true}).Data.TutorialState,
              int(TutorialState::SkippedAll));
}
