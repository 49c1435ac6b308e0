/*
 * Runs the game's own connection against a server in the same test, to check what neither end
 * shows alone: a fee paid once, a player who left, news that comes before the line. A TestAccount
 * is a player logged in from one TestWorld, and two that share a TestFolder are the same player.
 * Requests and the SignalR line are separate ways, so a test waits for the line where it matters.
 * What is asked of the server itself goes through Do.
 */
#include "backend/HubMessages.h"
#include "backend/SignalRConnection.h"
#include "protocol/AccountData.h"
#include "protocol/MatchRequest.h"
#include "protocol/TournamentData.h"
#include "support/TestAccount.h"

using namespace OrdovaService;

// A login can be done before the line is up, so a test that needs the line must wait for it.
static void WaitForLine(TestAccount &player) {
    player.WaitFor([&] {
        return player.Connection.World().Get<Ordova::SignalRConnection>().ConnectionState() ==
               Ordova::SignalRConnection::State::Connected;
    });
}

TEST(BothEnds, TwoWindowsOfOnePlayerPayOnce) {
    ServerAtTest server;
    const TestFolder folder;
    TestWorld first, second;
    TestAccount one(first, server, &folder), two(second, server, &folder);
    ASSERT_EQ(one.User().UserId, two.User().UserId);
    const TournamentTierData &arena = one.Connection.PlayerData->LoginData->TournamentTierData.at(0);
    // Copied before anything is posted, as the record changes with the answers.
    const int64_t chips = one.User().Chips;

    std::vector<ResponseCode> answers;
    // Both requests are posted before either window settles, so neither knows of the other's entry
    // when it asks.
    for (TestAccount *window : {&one, &two})
        window->Connection.Post(Calls::EnterTier, {arena.GameType, arena.TierIndex}, &window->Connection,
                                [&](const auto &answer) { answers.push_back(answer.Status); });
    one.Settle();
    two.Settle();
    EXPECT_EQ(std::ranges::count(answers, ResponseCode::Success), 2) << "the arena is open in both";
    // Both are let in, but the fee is gone once and not twice. The record is fetched anew, since a
    // window's own copy might not know of the other's payment.
    EXPECT_EQ(two.Ask(Calls::GetUserData, "getuserdata").Data.Chips, chips - arena.EntryChipFee);
}

TEST(BothEnds, WhoHasClosedHisWindowMeetsNobody) {
    ServerAtTest server;
    TestWorld first, second;
    // An optional, so that her window can be closed in the middle of the test.
    std::optional<TestAccount> ann(std::in_place, first, server);
    TestAccount ben(second, server);
    const auto search = [](TestAccount &player) {
        WaitForLine(player);
        MatchRequest request;
        request.FirstTime = true;
        return player.Ask(Calls::RegisterMatch, request).Status;
    };
    EXPECT_EQ(search(*ann), ResponseCode::MatchNotFound);
    // Copied now, because ann is gone after the reset.
    const std::string annsId = ann->User().UserId;
    ann.reset();
    bool isThere = true;
    ben.WaitFor([&] {
        // The server learns of the closed window only after a while. If Ben searched sooner, he
        // might still meet her.
        server.Do([&](OrdovaServer::Server &each) { isThere = each.TheWorld.HasLine(annsId); });
        return !isThere;
    });
    EXPECT_EQ(search(ben), ResponseCode::MatchNotFound);
}

// The server may believe for a while that the window before, which died, still hears it.
TEST(BothEnds, NewsOfASeasonWaitForTheLine) {
    ServerAtTest server;
    const TestFolder folder;
    TestWorld first, second;
    TestAccount before(first, server, &folder);
    WaitForLine(before);
    server.CutHubLines();
    server.Pass(std::chrono::days(60));
    // With the negotiation answered by 503, the second window can log in and ask but gets no line
    // until the faults end.
    server.Order({ServerAtTest::Fault::Kind::Status, "signalr/negotiate", 503, "", true});
    TestAccount now(second, server, &folder);
    bool isTold = false;
    // Registered before the request that may bring the news, so that none can slip past unheard.
    second.Get<Ordova::HubMessages>().Register("Lobby_Canvas", "GoToVantikPassSeasonStartPanel",
                                               &now.Connection, [&] { isTold = true; });
    EXPECT_TRUE(now.Ask(Calls::SetLobbySession, {}).Succeeded());
    // Only now can the line come up. The request was answered before that, so the news must have
    // been kept for it.
    server.Do([](OrdovaServer::Server &each) { each.Faults.End(); });
    Await([&] { return isTold; }, [&] { second.Frame(0.25); });
}
