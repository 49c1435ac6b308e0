#include "backend/ServerAtHome.h"
#include "support/TestAccount.h"
#include <csignal>
#include <gmock/gmock.h>
using namespace Ordova;
using namespace OrdovaService;

namespace {
// The game's own configuration, with the real program in a folder of its own.
struct ServerAtHomeTest : testing::Test {
    TestFolder Folder;
    TestWorld World;
    std::optional<TestAccount> Account;

    ServerAtHomeTest() { setenv("BILLIARDS_SERVER", Folder.Path.c_str(), 1); }
    ~ServerAtHomeTest() override {
        Account.reset();
        Kill();
        unsetenv("BILLIARDS_SERVER");
    }
    void Play() { Account.emplace(World, WebConfig::Read(Engine::ContentFolder() / "config/web.txt")); }
    int Kill() { // answers how many there were
        const std::string mine = "BILLIARDS_SERVER=" + Folder.Path.string();
        int count = 0;
        for (const auto &process : std::filesystem::directory_iterator("/proc")) {
            const int id = std::atoi(process.path().filename().c_str());
            if (id <= 0 || id == getpid()) continue;
            if (("\0" + Engine::ReadFile(process.path() / "environ").value_or("")).find(mine) !=
                std::string::npos)
                count += kill(id, SIGKILL) == 0;
        }
        return count;
    }
};
} // namespace

TEST_F(ServerAtHomeTest, StartsWhenItIsNeededAndComesBackWithAllThatItAnswered) {
    Play();
    const std::string id = Account->User().UserId;
    ASSERT_FALSE(id.empty());
    EXPECT_TRUE(Account->Ask(Calls::UpdateFlagShown, true).Succeeded());
    EXPECT_GE(Kill(), 1);
    const auto user = Account->Ask(Calls::GetUserData, "getuserdata");
    EXPECT_EQ(user.Data.UserId, id);
    EXPECT_TRUE(user.Data.FlagShown);
}

TEST_F(ServerAtHomeTest, SaysWhenItCantReadWhatThePlayerHas) {
    Engine::WriteFile(Folder.Path / "world.db", "no store");
    Play();
    EXPECT_TRUE(Account->User().UserId.empty());
    EXPECT_STREQ(World.Get<ServerAtHome>().Trouble, "ID_ProgressIsDamaged");
    EXPECT_EQ(Engine::ReadFile(Folder.Path / "world.db"), "no store");
}
