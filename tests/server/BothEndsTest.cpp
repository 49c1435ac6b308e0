#include "protocol/TournamentData.h"
#include "support/TestAccount.h"

using namespace OrdovaService;

TEST(BothEnds, TwoWindowsOfOnePlayerPayOnce) {
    ServerAtTest server;
    const TestFolder folder;
    TestWorld first, second;
    TestAccount one(first, server, &folder), two(second, server, &folder);
    ASSERT_EQ(one.User().UserId, two.User().UserId);
    const TournamentTierData &arena = one.Connection.PlayerData->LoginData->TournamentTierData.at(0);
    const int64_t chips = one.User().Chips;

    std::vector<ResponseCode> answers;
    for (TestAccount *window : {&one, &two})
        window->Connection.Post(Calls::EnterTier, {arena.GameType, arena.TierIndex}, &window->Connection,
                                [&](const auto &answer) { answers.push_back(answer.Status); });
    one.Settle();
    two.Settle();
    EXPECT_EQ(std::ranges::count(answers, ResponseCode::Success), 2) << "the arena is open in both";
    EXPECT_EQ(two.Ask(Calls::GetUserData, "getuserdata").Data.Chips, chips - arena.EntryChipFee);
}
