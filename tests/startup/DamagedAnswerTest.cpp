#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "lobby/Matchmaking.h"
#include "startup/MatchPerson.h"
#include "support/TestAccount.h"

using namespace Ordova;

// A match that is found, but without an opponent, is none.
TEST(DamagedAnswer, DoesntEndTheGame) {
    ServerAtTest server;
    const TestFolder folder;
    Engine::SetUserFolder(folder.Path);
    auto options = GameOptions::Read({"--size", "1280x720", "--screenshot", "never", "--login", "Ann"});
    options.Backend = server.Url();
    GameApplication game(options);
    MatchPerson ann(game);
    ASSERT_TRUE(ann.WaitFor([&] { return ann.Scene() == "Lobby"; }));

    auto &search = game.World().Get<Matchmaking>();
    bool isRefused = false;
    search.OnRefused.Add(search, [&] { isRefused = true; });
    server.Order({ServerAtTest::Fault::Kind::Status, "api/match/register/", 200, R"({"Status":1})"});
    search.EnterMatchfindingQueue(GameType::EightBall, Bet::Casual);
    EXPECT_TRUE(ann.WaitFor([&] { return isRefused; }));
}
