/*
 * Reports finished challenge steps to a test server as one player and checks both the answers and
 * what the account then holds. A completion counts only with a proof that fits its content, so the
 * tests get theirs from Won and spoil it on purpose where a refusal is wanted. Progress adds up
 * within a test, so the order of the wins matters.
 */
#include "backend/TokenGenerator.h"
#include "backend/WebConfig.h"
#include "engine/storage/Files.h"
#include "support/TestPlayer.h"
#include <algorithm>
using namespace OrdovaService;
using Type = ChallengeItemType;

struct ChallengesTest : testing::Test {
    TestServerWorld World;
    TestPlayer Ann{World};

    ChallengeCompleteRequest Won(int step, int stars, Type type = Type::Carom) {
        ChallengeCompleteRequest won{type, step, "", uint8_t(stars)};
        const auto config = Ordova::WebConfig::Read(Engine::ContentFolder() / "config/web.txt");
        // The proof comes last because it covers the request as it stands, together with Ann's id;
        // a field changed afterwards no longer fits it.
        won.Proof =
            TokenGenerator(config.TokenSalt).GenerateSha1(won.ProvenText(Ann.UserId, config.ChallengeSecret));
        return won;
    }
    ResponseResult<ChallengeCompleteResponse> Win(int step, int stars) {
        return Ann.Ask(Calls::CompleteChallengeStep, Won(step, stars));
    }
};

TEST_F(ChallengesTest, StarsBringEachRewardOnce) {
    // The star total runs 1, then 1 + 3 = 4, then 5, and only the third win brings a reward.
    EXPECT_TRUE(Win(0, 1).Data.ItemDetailData.empty());
    const auto second = Win(1, 3).Data;
    EXPECT_GT(second.CurrentXp, second.PreviousXp);
    EXPECT_TRUE(second.ItemDetailData.empty());
    const int64_t before = Ann.Data().Chips;
    EXPECT_EQ(Win(2, 1).Data.ItemDetailData.size(), 1u); // five stars
    EXPECT_GT(Ann.Data().Chips, before);
    EXPECT_TRUE(Win(2, 1).Data.ItemDetailData.empty());
    EXPECT_TRUE(Win(0, 3).Data.ItemDetailData.empty()); // the best result counts: seven
    // A poorer repeat succeeds but doesn't lower the best result, so the total stays 3 + 3 + 1 =
    // 7.
    EXPECT_TRUE(Win(0, 1).Succeeded());
    const auto track = Ann.Ask(Calls::GetChallengeRewards, Type::Carom).Data;
    EXPECT_EQ(track.UserStarCount, 7);
    EXPECT_FALSE(track.ChallengeRewardData.empty());
    // Six wins on three steps leave three entries, one for each step.
    EXPECT_EQ(Ann.Data().ChallengeProgress.size(), 3u);
}

TEST_F(ChallengesTest, ACueThatHeHasComesAsChips) {
    // Asks anew each time, since the offer depends on what Ann owns at that moment.
    const auto last = [this] {
        return Ann.Ask(Calls::GetChallengeRewards, Type::Carom)
            .Data.ChallengeRewardData.back()
            .ItemDetailData;
    };
    const ItemDetailData cue = last();
    ASSERT_TRUE(cue.ItemData);
    Ann.Change([&](auto &account) {
        account.User.UserItems.push_back(OrdovaServer::Owned(*cue.ItemData, World.Time));
    });
    EXPECT_FALSE(last().ItemData);
    const int chips = last().ChipAmount;
    EXPECT_GT(chips, 0);
    const int steps = World.Catalogue.FindChallenge(Type::Carom)->Steps;
    for (int step = 0; step < steps - 1; ++step) Win(step, 3);
    // Read just before the last win, so the difference is that reward alone.
    const int64_t before = Ann.Data().Chips;
    EXPECT_EQ(Win(steps - 1, 3).Data.ItemDetailData.at(0).ChipAmount, chips);
    EXPECT_EQ(Ann.Data().Chips, before + chips);
}

TEST_F(ChallengesTest, ItsLastStepBringsATrophy) {
    const auto win = [this](int step) {
        EXPECT_TRUE(Ann.Ask(Calls::CompleteChallengeStep, Won(step, 1, Type::Kesmor)).Succeeded());
        std::vector<TrophyType> earned;
        for (const auto &trophy : Ann.Data().EarnedTrophies) earned.push_back(trophy.TrophyType);
        // Trophies show up in one read only, so this counts the new ones.
        return std::ranges::count(earned, TrophyType::KesmorComplete);
    };
    const int steps = World.Catalogue.FindChallenge(Type::Kesmor)->Steps;
    for (int step = 0; step < steps - 1; ++step) EXPECT_EQ(win(step), 0) << step;
    // This makes as many wins as there are steps, but one step is still missing.
    EXPECT_EQ(win(0), 0) << "again";
    EXPECT_EQ(win(steps - 1), 1);
    EXPECT_EQ(win(steps - 1), 0) << "once";
}

TEST_F(ChallengesTest, WhatCantBeIsRefused) {
    auto forged = Won(0, 3), another = Won(0, 3);
    forged.Stars = 2;
    another.Proof = Won(0, 3, Type::Snooker).Proof;
    // From the third on the proofs fit, so the content itself must be refused, such as step 1
    // before step 0.
    const ChallengeCompleteRequest requests[] = {forged,    another,    Won(0, 4),  Won(0, 0),
                                                 Won(1, 3), Won(-1, 3), Won(10, 3), Won(0, 3, Type::Vantik)};
    for (const auto &request : requests)
        EXPECT_FALSE(Ann.Ask(Calls::CompleteChallengeStep, request).Succeeded());
    EXPECT_TRUE(Ann.Data().ChallengeProgress.empty());
}

TEST_F(ChallengesTest, TicketsEnd) {
    // With three tickets the answers would be 2, 1 and 0.
    for (int left = Ann.Data().GetUserTicketCount() - 1; left >= 0; --left)
        EXPECT_EQ(Ann.Ask(Calls::ConsumeTicket, "").Data, left);
    EXPECT_FALSE(Ann.Ask(Calls::ConsumeTicket, "").Succeeded());
}
