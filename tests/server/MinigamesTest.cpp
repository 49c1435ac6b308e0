#include "season/MinigameOdds.h"
#include "support/TestPlayer.h"
#include <algorithm>
#include <cmath>
#include <deque>
#include <random>

using namespace OrdovaServer;
using namespace OrdovaService;
using State = HighLowGameState;
using Guess = HighLowGuessType;

namespace {
struct Minigames : testing::Test {
    TestServerWorld World;
    TestPlayer Player{World};
    std::deque<int> Draws; // what comes next; then chance

    Minigames() {
        Player.Change([](Account &account) { account.User.Chips = account.User.Gold = 100000; });
        World.Draw = [this, any = World.Draw](int below) {
            if (Draws.empty()) return any(below);
            const int drawn = Draws.front();
            Draws.pop_front();
            return drawn;
        };
    }
    auto Begin(int packet, bool forVideo = false) {
        return Player.Ask(Calls::BeginHighLow, {packet, forVideo});
    }
    auto Play(Guess guess) { return Player.Ask(Calls::PlayHighLow, {guess}); }
    auto CashOut() { return Player.Ask(Calls::CashOutHighLow, "cashout"); }

    // Begins with ball 1 and guesses right: 2, 1, 2...
    HighLowGameResponse GuessRight(int packet, int times) {
        Draws = {0};
        EXPECT_TRUE(Begin(packet).Succeeded());
        HighLowGameResponse last;
        for (int i = 0; i < times; ++i) {
            Draws = {0};
            last = Play(i % 2 ? Guess::Low : Guess::High).Data;
        }
        return last;
    }
    int64_t Chips() { return Player.Data().Chips; }
    const HighLowPacketData &Packet(size_t index) {
        return World.Catalogue.MiniGames.HighLowData.HighLowPackets.at(index);
    }
    int Prize(size_t packet, size_t step) {
        return Packet(packet).HighLowPacketSteps.at(step).ItemDetailData.ChipAmount;
    }
};
} // namespace

TEST_F(Minigames, HiLoPaysWhatWasReached) {
    const int64_t before = Chips();
    const auto two = GuessRight(0, 2);
    EXPECT_EQ(two.GameState, State::Victory);
    EXPECT_EQ(two.LastCompletedStepIndex, 1);
    EXPECT_EQ(CashOut().Status, ResponseCode::NotAllowed); // nothing is reached yet
    Draws = {0};
    Play(Guess::High);
    const auto paid = CashOut();
    EXPECT_EQ(paid.Data.GameState, State::CashedOut);
    EXPECT_EQ(paid.Data.FinalChips, before - Packet(0).EntryPrice + Prize(0, 0));
    EXPECT_EQ(CashOut().Status, ResponseCode::NotAllowed); // only once
    EXPECT_EQ(Play(Guess::High).Status, ResponseCode::NotAllowed);

    const auto top = GuessRight(1, 12);
    EXPECT_EQ(top.GameState, State::Jackpot);
    EXPECT_EQ(top.FinalChips, paid.Data.FinalChips - Packet(1).EntryPrice + Prize(1, 3));

    GuessRight(0, 3);
    Draws = {0};
    const auto lost = Play(Guess::High); // after ball 2 comes ball 1
    EXPECT_EQ(lost.Data.GameState, State::Defeat);
    EXPECT_EQ(lost.Data.LastCompletedStepIndex, 2);
    EXPECT_EQ(Chips(), top.FinalChips - Packet(0).EntryPrice);
    EXPECT_EQ(CashOut().Status, ResponseCode::NotAllowed);
}

TEST_F(Minigames, AHiLoGameLeftBehindPaysWhenTheNextOneBegins) {
    GuessRight(1, 7); // two prizes, and one guess on the way to the next
    const int64_t before = Chips();
    EXPECT_EQ(Begin(0).Data.FinalChips, before + Prize(1, 1) - Packet(0).EntryPrice);
    Draws = {0};
    Play(Guess::High); // a game that has led nowhere yet
    EXPECT_EQ(Begin(0).Data.FinalChips, before + Prize(1, 1) - 2 * Packet(0).EntryPrice);
}

// The game may never have heard that it began.
TEST_F(Minigames, AHiLoGameThatWasNotPlayedGoesOnWithoutASecondFee) {
    const int64_t before = Chips();
    Draws = {6, 9};
    const int ball = Begin(1).Data.BallId;
    const auto again = Begin(1).Data;
    EXPECT_EQ(again.BallId, ball);
    EXPECT_EQ(again.GameState, State::StartAgain) << "no other game was left behind, so no prize came";
    EXPECT_EQ(again.FinalChips, before - Packet(1).EntryPrice);
    EXPECT_EQ(Begin(0).Data.FinalChips, before - Packet(1).EntryPrice - Packet(0).EntryPrice)
        << "another bet";
}

TEST_F(Minigames, TheFirstBallCanBeChangedForGold) {
    Draws = {7};
    EXPECT_EQ(Begin(1).Data.BallId, 8);
    const int64_t gold = Player.Data().Gold;
    Draws = {7}; // of the fourteen others
    const auto other = Player.Ask(Calls::RenewHighLow, {1});
    EXPECT_EQ(other.Data.BallId, 9);
    EXPECT_EQ(other.Data.GameState, State::StartAgain);
    EXPECT_EQ(other.Data.FinalGold, gold - Packet(1).RenewPrice);
    Draws = {13};
    EXPECT_EQ(Play(Guess::High).Data.BallId, 15);
    EXPECT_EQ(Player.Ask(Calls::RenewHighLow, {1}).Status, ResponseCode::NotAllowed); // a guess counts
}

TEST_F(Minigames, OnlyVideosPayForFreeGamesAndOnlyAsOftenAsTheirRulesAllow) {
    const int free = int(World.Catalogue.MiniGames.HighLowData.HighLowPackets.size()) - 1;
    const int64_t chips = Chips();
    EXPECT_EQ(Begin(free).Status, ResponseCode::NotAllowed);
    EXPECT_EQ(Begin(0, true).Status, ResponseCode::NotAllowed);
    const auto &rules =
        *std::ranges::find(World.Catalogue.VideoAds, Ordova::VideoAdType::HighLowGame, &VideoAdData::Type);
    for (int i = 0; i < rules.DailyLimit; ++i) {
        Draws = {0};
        EXPECT_EQ(Begin(free, true).Data.FinalChips, chips);
        Play(Guess::Low); // than ball 1
    }
    EXPECT_EQ(Begin(free, true).Status, ResponseCode::DailyLimitExceeded);

    const Guid pack = World.Catalogue.MiniGames.LuckySpinData.LuckySpinPacks.at(0).LuckySpinPackId;
    Draws = {0}; // chips
    EXPECT_EQ(Player.Ask(Calls::SpinWheel, {pack, true}).Data.FinalChips, chips + 500);
    EXPECT_EQ(Player.Ask(Calls::SpinWheel, {pack, true}).Status, ResponseCode::DailyLimitExceeded);
}

TEST_F(Minigames, TheLuckySpinGivesEachPrizeAsOftenAsItSays) {
    const LuckySpinPackData &pack = World.Catalogue.MiniGames.LuckySpinData.LuckySpinPacks.at(0);
    int first = 0; // draw that brings it
    for (const LuckySpinItemData &prize : pack.Items) {
        for (const int draw : {first, first + prize.Weight - 1}) {
            Draws = {draw};
            Player.Change([&](Account &account) { account.User.Chips = pack.PriceAmount; });
            const auto before = Player.Data();
            const auto answer = Player.Ask(Calls::SpinWheel, {pack.LuckySpinPackId, false});
            EXPECT_EQ(answer.Data.SpinItemId, prize.LuckSpinItemId) << prize.SpinIndex;
            const auto after = Player.Data();
            const ItemDetailData &won = prize.ItemDetailData;
            EXPECT_EQ(after.Chips, won.ChipAmount);
            EXPECT_EQ(after.Gold, before.Gold + won.GoldAmount);
            EXPECT_EQ(after.UserSeasonProgressData.TotalStarsGained,
                      before.UserSeasonProgressData.TotalStarsGained + won.StarAmount);
            if (won.ItemData)
                EXPECT_NE(Engine::WriteJson(after.UserItems), Engine::WriteJson(before.UserItems));
        }
        first += prize.Weight;
    }
    Player.Change([&](Account &account) { account.User.Chips = pack.PriceAmount - 1; });
    EXPECT_EQ(Player.Ask(Calls::SpinWheel, {pack.LuckySpinPackId, false}).Status,
              ResponseCode::InsufficientChip);
}

// Nobody can live on these games, and nobody is fleeced.
TEST_F(Minigames, HiLoGivesBackMostOfWhatItTakes) {
    const HighLowData &rules = World.Catalogue.MiniGames.HighLowData;
    for (const HighLowPacketData &packet : rules.HighLowPackets) {
        if (!packet.EntryPrice) continue;
        double best = 0; // going for the same prize each time
        for (size_t i = 0; i < packet.HighLowPacketSteps.size(); ++i)
            best =
                std::max(best, packet.HighLowPacketSteps[i].ItemDetailData.ChipAmount *
                                   Ordova::MinigameOdds::OfRightGuesses(int(i + 1) * rules.CashOutInterval));
        EXPECT_GT(best / packet.EntryPrice, 0.75) << packet.Index;
        EXPECT_LT(best / packet.EntryPrice, 0.95) << packet.Index;
    }
}
