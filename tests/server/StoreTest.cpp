#include "server/Store.h"
#include "support/TestPlayer.h"
#include <filesystem>
#include <fstream>

using namespace OrdovaServer;
using namespace OrdovaService;

namespace {
struct Purse {
    static constexpr const char *Kind = "Purse";
    int Coins = 3;
    static void List(Engine::RecordFields &fields) { fields.Add<&Purse::Coins>(); }
};
struct StoreFile : testing::Test {
    const std::filesystem::path Folder =
        std::filesystem::path(testing::TempDir()) / ("store" + RandomText(8));
    const std::string File = Folder / "world.db";
    StoreFile() { std::filesystem::create_directories(Folder); }
    ~StoreFile() override { std::filesystem::remove_all(Folder); }
    std::string Bytes() const {
        std::ifstream file(File, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
};
} // namespace

TEST_F(StoreFile, WhatThrowsHasNotHappened) {
    TestServerWorld world;
    TestPlayer player(world);
    const auto spend = [&](bool fails) {
        world.Answers.On(Calls::UserIsRated, [fails](Visit &visit, const std::string &) -> Nothing {
            visit.Mine<Purse>().Coins -= 1;
            visit.Push(visit.From().UserId, "OnMailItemReceived", 1);
            if (fails) throw Refused{ResponseCode::InsufficientGold};
            return {};
        });
        return player.Ask(Calls::UserIsRated, "").Status;
    };
    int pushes = 0;
    world.OnPush = [&](const auto &) { ++pushes; };
    const auto coins = [&] { return world.Store.Read<Purse>(player.UserId).value_or(Purse()).Coins; };
    EXPECT_EQ(spend(true), ResponseCode::InsufficientGold);
    EXPECT_EQ(coins(), 3);
    EXPECT_EQ(pushes, 0);
    EXPECT_EQ(spend(false), ResponseCode::Success);
    EXPECT_EQ(coins(), 2);
    EXPECT_EQ(pushes, 1);
}

TEST_F(StoreFile, ARequestThatIsSentAgainCountsOnce) {
    int visits = 0;
    const auto count = [&](Visit &visit, const std::string &) -> int {
        ++visits;
        return --visit.Mine<Purse>().Coins;
    };
    std::string token;
    for (int start = 0; start < 2; ++start) { // also over a restart of the server
        TestServerWorld world(File);
        world.Answers.On(Calls::ConsumeTicket, count);
        TestPlayer player(world, "a secret");
        EXPECT_EQ(player.Ask(Calls::ConsumeTicket, "", "first").Data, 2);
        EXPECT_EQ(player.Ask(Calls::ConsumeTicket, "", "first").Data, 2);
    }
    EXPECT_EQ(visits, 1);
}

TEST_F(StoreFile, NewerAndDamagedStoresStayAsTheyAre) {
    using Reason = Store::Unreadable::Reason;
    const auto refusal = [&]() -> std::optional<Reason> {
        const std::string before = Bytes();
        try {
            Store store(File);
        } catch (const Store::Unreadable &error) {
            EXPECT_EQ(Bytes(), before);
            return error.Why;
        }
        return {};
    };
    EXPECT_EQ(refusal(), std::nullopt);
    Database(File).Do("PRAGMA user_version = 1000");
    EXPECT_EQ(refusal(), Reason::Newer);
    std::filesystem::resize_file(File, 5000);
    EXPECT_EQ(refusal(), Reason::Damaged);
    std::ofstream(File) << "no database at all, but a text that is long enough to be taken for one";
    EXPECT_EQ(refusal(), Reason::Damaged);
}
