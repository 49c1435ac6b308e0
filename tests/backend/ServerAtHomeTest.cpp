#include "backend/ServerAtHome.h"
#include "backend/ServerFile.h"
#include "protocol/TournamentData.h"
#include "support/LocalServer.h"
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
    const std::filesystem::path Program =
        std::filesystem::read_symlink("/proc/self/exe").parent_path() / "billiards-server";

    ServerAtHomeTest() {
        setenv("BILLIARDS_SERVER", Folder.Path.c_str(), 1);
        std::signal(SIGCHLD, SIG_IGN); // as some launchers leave it
    }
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

TEST_F(ServerAtHomeTest, WhatIsBoughtWhileTheServerDiesIsPaidOnce) {
    Play();
    int64_t chips = Account->User().Chips;
    int bought = 0;
    for (const TournamentTierData &tier : Account->Connection.PlayerData->LoginData->TournamentTierData) {
        if (tier.ViewIndex != 0 || tier.EntryChipFee > chips) continue;
        std::optional<ResponseCode> status;
        Account->Connection.Post(Calls::EnterTier, {tier.GameType, tier.TierIndex}, &Account->Connection,
                                 [&](const auto &answer) { status = answer.Status; });
        for (int frame = 0; frame < bought; ++frame) World.Frame(0.001); // each time a bit later
        EXPECT_GE(Kill(), 1);
        Account->WaitFor([&] { return status.has_value(); });
        EXPECT_EQ(status, ResponseCode::Success);
        chips -= tier.EntryChipFee;
        EXPECT_EQ(Account->Ask(Calls::GetUserData, "getuserdata").Data.Chips, chips);
        ++bought;
    }
    EXPECT_GE(bought, 3);
}

TEST_F(ServerAtHomeTest, ServesOnWhenItsProgramIsReplaced) {
    Play();
    World.Get<ServerAtHome>().Program = "/bin/true";
    World.Get<ServerAtHome>().Start(); // as when a line broke
    EXPECT_TRUE(Account->Ask(Calls::UpdateFlagShown, true).Succeeded());
}

TEST_F(ServerAtHomeTest, APlayerWhoseServerCantStartAgainIsOffline) {
    Play();
    auto &network = World.Get<Connectivity>();
    World.Get<ServerAtHome>().Program = "/bin/true";
    EXPECT_GE(Kill(), 1);
    const double begin = World.RealTime();
    Await([&] { return network.IsOffline; }, [&] { World.Frame(0.05); });
    EXPECT_LT(World.RealTime() - begin, 10);
    World.Get<ServerAtHome>().Program = Program;
    Await([&] { return !network.IsOffline; }, [&] { World.Frame(0.05); });
}

TEST_F(ServerAtHomeTest, AStrangerAtItsOldPortHearsNothing) {
    LocalServer stranger([](auto &) { return "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"; });
    const int port = std::stoi(stranger.Url.substr(stranger.Url.rfind(':') + 1));
    Engine::WriteFile(Folder.Path / "server.lock", ServerFile{port, port, BuildOf(Program)}.Text());
    Play();
    EXPECT_FALSE(Account->User().UserId.empty());
    EXPECT_EQ(stranger.Connections, 0);
}

TEST_F(ServerAtHomeTest, SaysWhenItCantReadWhatThePlayerHas) {
    Engine::WriteFile(Folder.Path / "world.db", "no store");
    Play();
    EXPECT_TRUE(Account->User().UserId.empty());
    EXPECT_STREQ(World.Get<ServerAtHome>().Trouble, "ID_ProgressIsDamaged");
    World.Run(8, 0.5);
    EXPECT_FALSE(World.Get<Connectivity>().IsOffline) << "whoever logs in hears of it there";
    EXPECT_EQ(Engine::ReadFile(Folder.Path / "world.db"), "no store");
}

TEST_F(ServerAtHomeTest, SaysWhenItCantKeepWhatThePlayerWins) {
    Engine::WriteFile(Folder.Path / "a file", "");
    setenv("BILLIARDS_SERVER", (Folder.Path / "a file" / "server").c_str(), 1);
    Play();
    EXPECT_TRUE(Account->User().UserId.empty());
    EXPECT_STREQ(World.Get<ServerAtHome>().Trouble, "ID_ProgressCantBeSaved");
}
