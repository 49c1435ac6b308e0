#include "engine/storage/Files.h"
#include "protocol/MatchResultRequest.h"
#include "support/TestPlayer.h"
#include <algorithm>
#include <filesystem>

using namespace OrdovaService;
namespace fs = std::filesystem;

// Stores as players may still have them, by the day on which the server wrote such. After work that changed
// what the server remembers, add today's with
//     build/play/server-tests --gtest_also_run_disabled_tests --gtest_filter=*WriteTodays*
static const fs::path Stores = Engine::ContentFolder().parent_path() / "tests/server/stores";
static const char *const Secret = "who played then";

TEST(StoreHistory, EveryStoreIsBroughtUpToDate) {
    int count = 0;
    for (const auto &store : fs::directory_iterator(Stores)) {
        SCOPED_TRACE(store.path());
        ++count;
        const fs::path copy = fs::path(testing::TempDir()) / ("history" + OrdovaServer::RandomText(8));
        fs::copy_file(store, copy);
        {
            TestServerWorld world(copy);
            TestPlayer player(world, Secret);
            const UserData user = player.Data();
            EXPECT_EQ(user.ShortId, "12345678") << "a new account";
            EXPECT_EQ(user.Chips, 1234);
            EXPECT_EQ(user.XP, 5000);
            // What names in the catalogue meant then, they mean now.
            ASSERT_GE(user.UserItems.size(), 2u);
            for (const UserItemData &item : user.UserItems)
                EXPECT_TRUE(world.Catalogue.FindWare(item.ItemData.ItemId)) << item.ItemData.Name;
            ASSERT_EQ(user.UserTournamentProgressList.size(), 1u);
            const auto *tier = world.Catalogue.FindTier(*user.UserTournamentProgressList[0].CurrentTierIndex);
            ASSERT_TRUE(tier);
            EXPECT_EQ(tier->GameType, Ordova::GameType::Snooker);
            EXPECT_EQ(tier->ViewIndex, 0);
        }
        for (const char *end : {"", "-wal", "-shm"}) fs::remove(copy.string() + end);
    }
    EXPECT_GT(count, 0);
}

TEST(StoreHistory, DISABLED_WriteTodaysStore) {
    const std::string today = Engine::WriteDateTime(std::chrono::system_clock::now()).substr(0, 10);
    const fs::path file = Stores / (today + ".db");
    fs::create_directories(Stores);
    fs::remove(file);
    TestServerWorld world(file);
    TestPlayer player(world, Secret);
    const auto tier = std::ranges::find_if(world.Catalogue.Tiers, [](const TournamentTierData &each) {
        return each.GameType == Ordova::GameType::Snooker && each.ViewIndex == 0;
    });
    ASSERT_TRUE(player.Ask(Calls::EnterTier, {Ordova::GameType::Snooker, tier->TierIndex}).Succeeded());
    player.Change([](OrdovaServer::Account &account) {
        account.User.ShortId = "12345678";
        account.User.Chips = 1234;
        account.User.XP = 5000;
    });
    world.Store.Sql.Do("VACUUM");
}
