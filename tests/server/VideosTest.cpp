#include "protocol/GameData.h"
#include "support/TestPlayer.h"

using namespace OrdovaServer;
using namespace OrdovaService;
using Ordova::VideoAdType;

TEST(Videos, AreRewardedAsOftenAndAsSoonAsTheirRulesAllow) {
    TestServerWorld world;
    TestPlayer player(world);
    world.Catalogue.VideoAds = {{VideoAdType::Lobby, 2, 1800, 100}, {VideoAdType::Shop, 1, 0, 40}};
    const int64_t chips = player.Data().Chips;
    const auto watch = [&](VideoAdType type) { return player.Ask(Calls::RewardVideoAd, {type, {}}); };
    const auto lobby = [&] { return player.Ask(Calls::GetGameData, "").Data.UserVideoAdsData.at(0); };

    EXPECT_EQ(lobby().CountRemaining, 2);
    const auto first = watch(VideoAdType::Lobby);
    EXPECT_EQ(first.Data.FinalChips, chips + 100);
    EXPECT_EQ(first.Data.UserVideoAdsData.at(0).CoolsDownAt, world.Time + std::chrono::minutes(30));
    EXPECT_EQ(watch(VideoAdType::Lobby).Status, ResponseCode::RewardCooldownIsNotDone);
    world.Time = lobby().WatchableAt() - std::chrono::seconds(1);
    EXPECT_EQ(watch(VideoAdType::Lobby).Status, ResponseCode::RewardCooldownIsNotDone);
    world.Time += std::chrono::seconds(1); // three minutes before the end
    EXPECT_TRUE(watch(VideoAdType::Lobby).Succeeded());
    world.Time += std::chrono::minutes(30);
    EXPECT_EQ(watch(VideoAdType::Lobby).Status, ResponseCode::DailyLimitExceeded);
    EXPECT_EQ(lobby().CountRemaining, 0);
    EXPECT_EQ(player.Data().Chips, chips + 200);
    EXPECT_TRUE(watch(VideoAdType::Shop).Succeeded());
    EXPECT_EQ(watch(VideoAdType::LuckySpin).Status, ResponseCode::InvalidVideoType);

    world.Time = lobby().CoolsDownAt; // the next day
    EXPECT_EQ(lobby().CountRemaining, 2);
    EXPECT_TRUE(watch(VideoAdType::Lobby).Succeeded());
}
