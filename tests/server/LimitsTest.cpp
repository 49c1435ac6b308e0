#include "protocol/AccountData.h"
#include "protocol/MatchRequest.h"
#include "protocol/PaymentData.h"
#include "server/Friends.h"
#include "server/Presence.h"
#include "support/TestPlayer.h"

using namespace OrdovaService;
using Ordova::PlayerOnlineState;

// What no game does, but a program that speaks to the server might.
namespace {
struct Limits : testing::Test {
    TestServerWorld World;
    TestPlayer Ann{World}, Ben{World};
};
} // namespace

TEST_F(Limits, OnlySoManyNewcomersBringChips) {
    World.Catalogue.NewAccount.MostReferrals = 2;
    const int64_t chips = Ann.Data().Chips;
    for (int i = 0; i < 4; ++i) {
        World.Time += std::chrono::minutes(1);
        const auto status = TestPlayer(World).Ask(Calls::GiveReferralReward, {Ann.UserId, ""}).Status;
        EXPECT_EQ(status, i < 2 ? ResponseCode::Success : ResponseCode::NotAllowed);
    }
    EXPECT_EQ(Ann.Data().Chips, chips + 2 * World.Catalogue.NewAccount.ReferralChips);
}

TEST_F(Limits, NobodyKeepsWhatIsNoGameOrNoNumber) {
    for (int game = 6; game < 100; ++game)
        EXPECT_EQ(Ann.Ask(Calls::QuitTier, {Ordova::GameType(game)}).Status, ResponseCode::NotAllowed);
    EXPECT_TRUE(Ann.Data().UserTournamentProgressList.empty());

    PushNotifRequest number;
    number.PushNotifId = "0d7e3a52-0000-4000-8000-000000000001";
    EXPECT_EQ(Ann.Ask(Calls::UpdatePushNotifId, number).Status, ResponseCode::Success);
    number.PushNotifId.assign(100'000, 'x');
    EXPECT_EQ(Ann.Ask(Calls::UpdatePushNotifId, number).Status, ResponseCode::NotAllowed);

    const std::string product = World.Catalogue.PaymentItems.at(0).Name,
                      receipt = Engine::WriteJson(StoreReceipt{product, "one"});
    PurchaseItemRequest payment{"one", receipt, std::string(100'000, '9'), "EUR"};
    EXPECT_EQ(Ann.Ask(Calls::PayWithApple, payment).Status, ResponseCode::NotAllowed);
    payment.Amount = "4.49";
    EXPECT_EQ(Ann.Ask(Calls::PayWithApple, payment).Status, ResponseCode::Success);
}

TEST_F(Limits, FriendsArentFloodedWithComingAndGoing) {
    World.Do([&](OrdovaServer::Visit &visit) {
        visit.Of<OrdovaServer::Relations>(Ann.UserId).Friends = {Ben.UserId};
        OrdovaServer::ComeOrGo(visit, Ann.UserId, true);
    });
    int told = 0;
    World.OnPush = [&](const OrdovaServer::Visit::Pushed &) { ++told; };
    const auto change = [&](int times) {
        told = 0;
        for (int i = 0; i < times; ++i) {
            OnlinePlayersRequest ping;
            ping.PlayerOnlineState = i % 2 ? PlayerOnlineState::Available : PlayerOnlineState::Busy;
            Ann.Ask(Calls::Ping, ping);
        }
    };
    change(1000);
    EXPECT_LE(told, 10);
    World.Time += std::chrono::minutes(1);
    change(2);
    EXPECT_EQ(told, 2);
}
