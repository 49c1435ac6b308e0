#include "match/ReceivedRecords.h"
#include "match_ui/IngameUIManager.h"
#include "protocol/UserData.h"
#include "protocol/live/ShotRecords.h"
#include "support/MatchWorld.h"
#include "table/V2SpinController.h"

using namespace OrdovaService;
using namespace OrdovaNetwork;

TEST(Records, LevelsFollowExperience) {
    struct {
        int XP, Level, Next;
        float Percentage;
    } cases[] = {{0, 1, 55, 0},
                 {54, 1, 55, 54 / 55.f},
                 {55, 2, 110, 0},
                 {82, 2, 110, 27 / 55.f},
                 {49117909, 244, 49117910, 972809 / 972810.f},
                 {49117910, 245, 49117910, 1}};
    for (const auto &c : cases) {
        float percentage;
        int next;
        EXPECT_EQ(UserData::GetLevel(percentage, next, c.XP), c.Level) << c.XP;
        EXPECT_EQ(next, c.Next) << c.XP;
        EXPECT_FLOAT_EQ(percentage, c.Percentage) << c.XP;
    }
    EXPECT_EQ(UserData::GetLevel(-5), 1);
}

TEST(Records, ItemsRunOut) {
    const DateTime now = std::chrono::system_clock::now();
    const auto depleted = [&](ShopItemType type, int amount, std::optional<DateTime> expires) {
        UserItemData item;
        item.ItemData.ItemType.ShopItemType = type;
        item.Amount = amount;
        item.ExpireTime = expires;
        return item.IsDepleted(now);
    };
    EXPECT_FALSE(depleted(ShopItemType::Periodic, 0, {}));
    EXPECT_TRUE(depleted(ShopItemType::Periodic, 1, now - std::chrono::seconds(1)));
    EXPECT_TRUE(depleted(ShopItemType::Charged, 0, {}));
    EXPECT_FALSE(depleted(ShopItemType::Charged, 1, {}));
    EXPECT_FALSE(depleted(ShopItemType::Permanent, 0, {}));
    EXPECT_TRUE(depleted(ShopItemType::Numerable, 5, {}));
}

TEST(Records, ComparesTables) {
    const SyncTurnData table{"a", {{1, BallState::OnTable, {0, 0, 0}}, {2, BallState::OnTable, {5, 0, 0}}}};
    const auto moved = [&](double distance) {
        SyncTurnData other = table;
        other.BallArray[1].Position.x += distance;
        std::swap(other.BallArray[0], other.BallArray[1]); // the order doesn't matter
        return table.IsEqualTo(other);
    };
    EXPECT_EQ(moved(0), SyncMismatchType::OK);
    EXPECT_EQ(moved(1), SyncMismatchType::TransformData);
    EXPECT_EQ(moved(1.5), SyncMismatchType::BigTransformData);
    EXPECT_EQ(table.IsEqualTo({"b", table.BallArray}), SyncMismatchType::DifferentId);
    EXPECT_EQ(table.IsEqualTo({"a", {table.BallArray[0]}}), SyncMismatchType::TransformData);
}

// The best cue has the longest spin point.
TEST(Records, EverySpinThatACueAllowsIsTaken) {
    using namespace Ordova;
    MatchWorld world;
    V2SpinController &spin =
        *world.Enter(GameType::EightBall, MatchType::Hotseat).IngameUIManager->SpinController;
    spin.UpdateSpinStat(10);
    spin.MoveZoomDot({3000, 4000});
    const Engine::Vector3 point = spin.GetSpinPosition();
    EXPECT_TRUE(ReceivedRecords::IsShot({{1, 0, 0}, point, 209}, 209));
    EXPECT_TRUE(ReceivedRecords::IsPose({{}, Engine::NoRotation, 0, point}));
    EXPECT_FALSE(ReceivedRecords::IsShot({{1, 0, 0}, point * 1.01, 209}, 209));
}

// What another device says is refused only when no device of this game would say it.
TEST(Records, ReceivedOnesAreLookedAtFirst) {
    using namespace Ordova;
    using Engine::Vector3;
    constexpr double no = std::numeric_limits<double>::quiet_NaN();
    const Vector3 ahead{1, 0, 0}, middle{0};
    EXPECT_TRUE(ReceivedRecords::IsShot({ahead, middle, 209}, 209));
    for (const HitBallData &shot : {HitBallData{ahead, middle, no},
                                    {{no, 0, 0}, middle, 9},
                                    {ahead, {0, no, 0}, 9},
                                    {ahead, middle, 300}})
        EXPECT_FALSE(ReceivedRecords::IsShot(shot, 209));

    for (const GameType game : {GameType::EightBall, GameType::Snooker}) {
        const TableGeometry &table = TableGeometry::Of(game);
        const Vector3 lying{0, table.BallRadius, 0};
        for (const auto &pocket : table.Pockets()) { // a ball hangs over its edge
            const Vector3 edge = pocket.Centre - pocket.Out * (pocket.Shape.HoleRadius + 0.01);
            EXPECT_TRUE(ReceivedRecords::IsOnTable(edge + lying, table)) << pocket.Number;
        }
        for (const Vector3 &place :
             {Vector3(no, 0, 0), {0, no, 0}, {0, 0, table.Width}, {3, 0, table.Width / 2 + 0.05}})
            EXPECT_FALSE(ReceivedRecords::IsOnTable(place + lying, table));
    }
}
